namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto;

/// <param name="NextDiscountDiff">How many products the cart lacks for the next discount; −1 if there is none.</param>
/// <param name="NextDiscountRate">That discount; −1 if there is none.</param>
public sealed record VoziCartStoreItemDetailInfo(
    StockInfo StockInfo, int NextDiscountDiff, int NextDiscountRate, string DescriptionText, string OkButtonText,
    BreachTicketOffer BreachTicket, Action<int> OnBuy);
