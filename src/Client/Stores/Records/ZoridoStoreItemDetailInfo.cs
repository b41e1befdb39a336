namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto;

/// <param name="StockInfo">None while the product can't be bought.</param>
/// <param name="LockText">Empty unless it is locked.</param>
public sealed record ZoridoStoreItemDetailInfo(
    StockInfo? StockInfo, string FlavorText, string LockText, Action LockConditionEvent, string OkButtonText, bool IsOkInteractable,
    Action<int> OnBuy);
