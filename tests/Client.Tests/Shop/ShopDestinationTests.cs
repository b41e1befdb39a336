/*
 * Checks how ShopDestination.Parse turns a scheme string into the place in the shop that opens. A
 * table maps each scheme to the destination expected, and the theory runs once per key, comparing
 * whole values.
 */
namespace Client.Tests.Shop;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Shop;

public sealed class ShopDestinationTests
{
    /// <summary>
    /// The base for cases in the Shop category; each with-expression copies it, so the shared value
    /// stays as it is.
    /// </summary>
    static readonly ShopDestination Special = new() { Category = MainCategory.Shop };

    /// <summary>
    /// Broken input falls back instead of throwing: "theme_id=x,gacha_id=" gives the defaults. A
    /// value ends at a second equals sign, so "store_id=a=b" means store "a". The category counts
    /// in "store_id=a=b,category=pot", but is dropped when a third term follows.
    /// </summary>
    static readonly Dictionary<string, ShopDestination> Cases = new()
    {
        [""] = new(),
        ["vozishop/sale"] = new(),
        ["closed"] = new() { ListKind = LootBoxStatusType.Closed },
        ["zorido_gacha"] = new() { Category = MainCategory.ZoridoGacha },
        ["theme_id=12,gacha_id=34,winterstore,InvalidTerm"] =
            new() { ThemeId = 12, GachaId = 34, UndoStoreId = "winterstore", IsValidTerm = false },
        ["theme_id=12,gacha_id=34,is_trial"] = new() { ThemeId = 12, GachaId = 34, ListKind = LootBoxStatusType.Trial },
        ["theme_id=x,gacha_id="] = new(),
        ["lucky_shop_id=snowbag,InvalidTerm"] = Special with { LuckyShopId = "snowbag", IsValidTerm = false },
        ["store_id=a=b,category=pot"] = Special with { StoreId = "a", StoreCategory = "pot" },
        ["store_id=a,category"] = Special with { StoreId = "a" },
        ["store_id=a,category=pot,more"] = Special with { StoreId = "a" },
        ["zorido_store,category=pot"] = new() { Category = MainCategory.ZoridoShop, StoreId = "zivstore", StoreCategory = "pot" },
        ["camp_event,open_catalog"] = Special with { Event = StoreType.CampEvent, GoesOn = true },
        ["reproduct_gacha_event_open,theme_id=801,gacha_id=8010"] =
            Special with { Event = StoreType.ReproductGachaEvent, GoesOn = true, ThemeId = 801, GachaId = 8010 },
    };

    public static TheoryData<string> Schemes => [.. Cases.Keys];

    /// <summary>
    /// The second argument supplies the store for "zorido_store", which names none itself: that
    /// case expects StoreId "zivstore".
    /// </summary>
    [Theory]
    [MemberData(nameof(Schemes))]
    public void A_scheme_says_what_opens(string scheme) => Assert.Equal(Cases[scheme], ShopDestination.Parse(scheme, "zivstore"));
}
