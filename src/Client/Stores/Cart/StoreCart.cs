namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Shop;

/// <summary>A store's products, what the player has chosen of them, and what that costs. The discounts stay as they first came.</summary>
public sealed class StoreCart(StoreDetailReply detail)
{
    readonly OrderedDictionary<string, bool> lines = [];

    public enum Change { Added, Removed, SoldOut, LimitReached }

    public StoreDetailReply Detail { get; private set; } = detail;

    /// <summary>One for each rate, with the smallest count that reaches it, in the order of the counts.</summary>
    public IReadOnlyList<DiscountInfo> Discounts { get; } =
        [.. detail.DiscountInfoList.OrderBy(tier => tier.Count).DistinctBy(tier => tier.Rate)];

    /// <summary>The products in the cart, each with whether a breach ticket buys it.</summary>
    public IReadOnlyDictionary<string, bool> Lines => lines;

    public int Count => lines.Count;
    public StorePurchasePrice Price => CalcPrice([.. lines.Keys]);

    public ProductInfo? Find(string productId) => Detail.ProductInfoList.FirstOrDefault(product => product.ProductId == productId);

    public bool IsInCart(string productId) => lines.ContainsKey(productId);

    public int CalcDiscountRate(int count) => Discounts.LastOrDefault(tier => tier.Count <= count)?.Rate ?? 0;

    public DiscountInfo? NextDiscountRate(int count) => Discounts.FirstOrDefault(tier => tier.Count > count);

    /// <summary>With the discount that so many reach, rounded down. A product that is named twice counts twice.</summary>
    public StorePurchasePrice CalcPrice(IReadOnlyList<string> productIds)
    {
        var origin = productIds.Sum(id => Find(id)?.Price ?? 0);
        var rate = CalcDiscountRate(productIds.Count);
        return new(origin, (int)((long)origin * (100 - rate) / 100), rate, Detail.CurrencyType == CurrencyType.Vozi ? "zu" : "ziv");
    }

    /// <summary>Puts a product in, or takes it out if it is in.</summary>
    public Change Toggle(ProductInfo product, bool useBreachTicket)
    {
        if (lines.Remove(product.ProductId)) return Change.Removed;
        if (product.IsLimitReached()) return Change.LimitReached;
        if (product.Stock().IsSoldOut() && !useBreachTicket) return Change.SoldOut;

        lines.Add(product.ProductId, useBreachTicket);
        return Change.Added;
    }

    /// <summary>Puts in all that can be bought without a ticket. False if there is nothing more.</summary>
    public bool AddAll()
    {
        var before = Count;
        foreach (var product in Detail.ProductInfoList.Where(product => !IsInCart(product.ProductId)))
            Toggle(product, useBreachTicket: false);
        return Count > before;
    }

    public void Clear() => lines.Clear();

    /// <summary>Takes out and answers the lines that are sold out and have no ticket.</summary>
    public List<string> DropSoldOut()
    {
        var gone = lines.Where(line => !line.Value && Find(line.Key)!.Stock().IsSoldOut()).Select(line => line.Key).ToList();
        foreach (var id in gone) lines.Remove(id);
        return gone;
    }

    public void UpdateStock(StockInfoList stocks)
    {
        foreach (var (id, stock) in stocks.StockList) Find(id)?.Limits().Stock = stock;
    }

    /// <summary>What the new detail lacks leaves the cart.</summary>
    public void Replace(StoreDetailReply reloaded)
    {
        Detail = reloaded;
        foreach (var id in lines.Keys.Where(id => Find(id) is null).ToList()) lines.Remove(id);
    }

    /// <summary>The whole cart, at the price that the player has seen.</summary>
    public StorePurchaseParam Order(int price) => new(
        Detail.CurrencyType, price,
        [.. lines.Select(line => new BuyInfo { ProductId = line.Key, Count = 1, UseBreachTicket = line.Value })]);

    /// <summary>One product, past the cart.</summary>
    public StorePurchaseParam Order(string productId, int count, bool useBreachTicket) => new(
        Detail.CurrencyType, CalcPrice([.. Enumerable.Repeat(productId, count)]).DistouncPrice,
        new BuyInfo { ProductId = productId, Count = count, UseBreachTicket = useBreachTicket });
}
