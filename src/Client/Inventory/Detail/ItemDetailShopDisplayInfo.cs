/*
 * Chooses one shop from an item's list and turns it into values ready for display. The constructor
 * does all the work: it copies the caller's flags, picks the shop, judges its term against the
 * current time and builds the scheme through SchemeOf. The properties have no setters, so the
 * validity reflects the moment of construction and does not change when a shop opens or closes
 * later.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Stores;

/// <summary>The shop that an item's detail names: the first that is open, or else the one that closed last.</summary>
public sealed class ItemDetailShopDisplayInfo
{
    public ItemDetailShopDisplayInfo(
        ClientItemMst master, bool canGotoShop, IList<ShopDetailInfo>? shopList, bool isLimited, bool isGachaPresent, bool isExclusiveGacha)
    {
        CanGotoShop = canGotoShop;
        IsLimited = isLimited;
        IsGachaPresent = isGachaPresent;
        IsExclusiveGachaItem = isExclusiveGacha;
        // With no shops, the flags above are kept and the rest stays at its defaults: empty name
        // and scheme, invalid term.
        if (shopList is not { Count: > 0 }) return;

        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        // An EndTime below 1 means no end, and both bounds are inclusive. At 1000, a shop running
        // 0 to 900 is passed over for one running from 500 with end 0. If none is open, ends of
        // 700 and 900 give the latter.
        var shop = shopList.FirstOrDefault(one => one.StartTime <= now && (one.EndTime < 1 || now <= one.EndTime))
            ?? shopList.OrderBy(one => one.EndTime).Last();
        var isEndless = shop.EndTime < 1;
        StoreType = shop.StoreType;
        StoreName = shop.Name;
        StartTime = TimeExtention.Local(shop.StartTime);
        EndTime = isEndless ? DateTime.MaxValue : TimeExtention.Local(shop.EndTime);
        IsValidTerm = shop.StartTime <= now && (isEndless || now <= shop.EndTime);
        // A closed brand store with MainId 12 gives "store_id=12,InvalidTerm".
        Scheme = SchemeOf(shop, master) + (IsValidTerm ? "" : ",InvalidTerm");
    }

    /// <summary><c>None</c> when there is no shop to name.</summary>
    public StoreType StoreType { get; }
    public string StoreName { get; } = "";
    public DateTime StartTime { get; }
    public DateTime EndTime { get; }
    public bool IsValidTerm { get; }

    /// <summary>Tells the shop scene where to go.</summary>
    public string Scheme { get; } = "";
    public bool CanGotoShop { get; }

    /// <summary>Sold on invitation only.</summary>
    public bool IsLimited { get; }
    public bool IsGachaPresent { get; }
    public bool IsExclusiveGachaItem { get; }

    /// <summary>
    /// A ZoridoStore item whose category has no tab is sent to the Fashion category.
    /// </summary>
    static string SchemeOf(ShopDetailInfo shop, ClientItemMst master) => shop.StoreType switch
    {
        StoreType.Gacha or StoreType.ZoridoGacha => ShopTrip.GachaScheme(shop.MainId, shop.SubId),
        StoreType.LuckyBag or StoreType.LuckyBagQuenlow or StoreType.LuckyBagChoice => $"lucky_shop_id={shop.MainId}",
        StoreType.BrandStore or StoreType.BrandStoreCart or StoreType.BrandStoreSingle => $"store_id={shop.MainId}",
        StoreType.ZoridoStore => $"zorido_store_id={shop.MainId},category={(master.Category.Tab() ?? ShopCategory.Fashion).ToKey()}",
        _ => "",
    };
}
