/*
 * Answers questions about a bag's stock and purchase limit for the list and the selector. Without
 * stock info a bag counts as neither sold out nor low.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.LuckyBag;

public static class LuckyBagExtension
{
    /// <summary>The status alone tells, never the count.</summary>
    public static bool IsSoldOut(this ProductInfo bag) => bag.StockInfo?.StockStatus == StockStatus.NoStock;

    public static bool IsLowOnStock(this ProductInfo bag) => bag.StockInfo?.StockStatus == StockStatus.LowStock;

    /// <summary>
    /// A limit of 0 is never reached; with a limit of 3, the third purchase reaches it.
    /// </summary>
    public static bool IsAtLimit(this ProductInfo bag) => bag.BuyLimit >= 1 && bag.BuyCount >= bag.BuyLimit;

    public static ProductInfo? FindBag(this ShopReply shop, string bagId) =>
        shop.ProductInfoList.FirstOrDefault(bag => bag.LuckyBagId == bagId);
}
