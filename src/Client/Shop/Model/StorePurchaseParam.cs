namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Proto;

/// <summary>What a store's screen wants to buy.</summary>
public sealed class StorePurchaseParam
{
    public CurrencyType currencyType;

    /// <summary>The total.</summary>
    public int price;

    public Item[] items = [];

    public sealed class Item
    {
        public string id = "";
        public int count;
        public bool useBreachTicket;
    }
}
