namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto;

/// <param name="OnBuy">Takes 1 or 2.</param>
public sealed record VoziSingleStoreItemDetailInfo(
    ItemCategory ItemCategory, StockInfo StockInfo, int PairPrice, string DescriptionText, string OkButtonText, string SingleButtonText,
    string PairButtonText, BreachTicketOffer BreachTicket, Action<int> OnBuy);
