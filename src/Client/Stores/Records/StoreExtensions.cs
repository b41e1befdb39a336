/*
 * Sorts items into shelf tabs, turns tabs into keys and back, and reads a product's stock and
 * purchase limit through accessors that fill in whatever record is missing.
 */
namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;

public static class StoreExtensions
{
    static readonly Dictionary<ItemCategory, ShopCategory> Tabs = new()
    {
        [ItemCategory.Fashion] = ShopCategory.Fashion,
        [ItemCategory.PelorinPerfume] = ShopCategory.Fashion,
        [ItemCategory.Pot] = ShopCategory.Pot,
        [ItemCategory.Function] = ShopCategory.Special,
    };

    public static bool HasCart(this StoreType type) => type is StoreType.BrandStore or StoreType.BrandStoreCart;

    public static string ToKey(this ShopCategory category) => category.ToString().ToLowerInvariant();

    /// <summary>Null for a key that names no tab.</summary>
    public static ShopCategory? CategoryOf(string key) =>
        Enum.GetValues<ShopCategory>().Cast<ShopCategory?>().FirstOrDefault(category => category?.ToKey() == key);

    /// <summary>Null for items that no tab shows.</summary>
    public static ShopCategory? Tab(this ItemCategory category) => Tabs.TryGetValue(category, out var tab) ? tab : null;

    /// <summary>
    /// A missing record is created and stored on the product, so a mere read may change the
    /// message, and later calls get the same object.
    /// </summary>
    public static ShopItemStockInfo Limits(this ProductInfo product) => product.StockItemInfo ??= new();

    public static StockInfo Stock(this ProductInfo product) => product.Limits().Stock ??= new();

    /// <summary>
    /// Infinite stock is never sold out, whatever its number; otherwise 0 is and 1 is not.
    /// </summary>
    public static bool IsSoldOut(this StockInfo stock) => stock.StockStatus != StockStatus.InfiniteStock && stock.Stock < 1;

    /// <summary>
    /// A limit below 1 means none. With a limit of 2, one purchase gives false and two give true.
    /// </summary>
    public static bool IsLimitReached(this ProductInfo product) =>
        product.Limits() is { BuyLimit: >= 1 } limits && limits.BuyCount >= limits.BuyLimit;
}
