namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;

/// <summary>A product on the shelf of the Zorido store.</summary>
/// <param name="ConditionValue">The badges that unlock it.</param>
/// <param name="ShowCount">How often its tab has been shown before.</param>
public sealed record DisplayLockItem(
    DisplayParam DisplayParam, StoreProductLockStatus LockStatus, int ConditionValue, int ShowCount, int BuyLimit, int BuyCount);
