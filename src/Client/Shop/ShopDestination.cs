/*
 * Turns a comma-separated text into an immutable record of which screen the shop opens first. The
 * public Parse strips a trailing "InvalidTerm" and hands the rest to the private Parse, which
 * tests the first part against known prefixes in a fixed order and returns at the first match.
 * Text that matches nothing, an empty one included, gives a record with its default values, so
 * parsing reports no error.
 */
namespace Varnel.Ostrel.Shop;

using System.Globalization;
using Varnel.Ostrel.Proto;

/// <summary>What the shop is to open first, read from the text that another scene or a link has left.</summary>
/// <example>"theme_id=101,gacha_id=1010", "store_id=winterstore,category=pot,InvalidTerm", "camp_event,open_catalog", "closed".</example>
public sealed record ShopDestination
{
    /// <summary>
    /// Gacha texts, "closed" and "trial" don't set this, so it stays at the enum's zero value for
    /// them.
    /// </summary>
    public MainCategory Category { get; init; }
    public LootBoxStatusType ListKind { get; init; }

    /// <summary>False if the theme has ended.</summary>
    public bool IsValidTerm { get; init; } = true;

    /// <summary>The lottery, the camp or the memory event; otherwise none.</summary>
    public StoreType Event { get; init; }

    /// <summary>Past the event's front screen: to the camp's catalog, or to the open memory's gacha.</summary>
    public bool GoesOn { get; init; }

    /// <summary>
    /// Zero if the text names no theme, or if what follows "=" isn't a whole number.
    /// </summary>
    public int ThemeId { get; init; }
    public int GachaId { get; init; }
    public string LuckyShopId { get; init; } = "";
    /// <summary>
    /// Serves both kinds of store; Category tells which one the id belongs to.
    /// </summary>
    public string StoreId { get; init; } = "";
    public string StoreCategory { get; init; } = "";

    /// <summary>The store to which the gacha's screen returns.</summary>
    public string UndoStoreId { get; init; } = "";

    /// <summary>How a theme that is named here opens.</summary>
    public LootBoxStatusType TermStatus => IsValidTerm ? LootBoxStatusType.Normal : LootBoxStatusType.Closed;

    public static ShopDestination Parse(string scheme, string defaultZoridoStoreId)
    {
        var parts = scheme.Split(',');
        // The marker counts only as the last part, and is cut off before parts are counted:
        // "closed,InvalidTerm" is still a single part below. "InvalidTerm" alone leaves an empty
        // array, which the bounds check in Starts has to bear.
        return parts is [.. var rest, "InvalidTerm"]
            ? Parse(rest, defaultZoridoStoreId) with { IsValidTerm = false }
            : Parse(parts, defaultZoridoStoreId);
    }

    static ShopDestination Parse(string[] parts, string defaultZoridoStoreId)
    {
        var isSingle = parts.Length == 1;
        var special = new ShopDestination { Category = MainCategory.Shop };
        // Read only if exactly two parts are left: "store_id=winterstore,category=pot" gives
        // "pot", and a third part leaves it empty.
        var category = parts.Length == 2 ? Value(1, "category") : "";
        if (isSingle && Starts(0, "zorido_gacha")) return new() { Category = MainCategory.ZoridoGacha };
        if (isSingle && Starts(0, "lucky_shop_id=")) return special with { LuckyShopId = Value(0, "lucky_shop_id=") };
        // A bare "store" matches too and gives an empty StoreId, as Value asks for the longer
        // prefix "store_id=".
        if (Starts(0, "store")) return special with { StoreId = Value(0, "store_id="), StoreCategory = category };
        if (Starts(0, "zorido_store"))
        {
            // Only the bare word takes the default store; "zorido_store_id=x" gives "x".
            var id = parts[0] == "zorido_store" ? defaultZoridoStoreId : Value(0, "zorido_store_id=");
            return new() { Category = MainCategory.ZoridoShop, StoreId = id, StoreCategory = category };
        }

        if (isSingle && Starts(0, "event_ticket_lottery")) return special with { Event = StoreType.EventTicketLottery };
        if (Starts(0, "camp_event")) return special with { Event = StoreType.CampEvent, GoesOn = parts is [_, "open_catalog", ..] };
        if (Starts(0, "reproduct_gacha_event"))
        {
            var memory = special with { Event = StoreType.ReproductGachaEvent, GoesOn = Starts(0, "reproduct_gacha_event_open") };
            // Ids are taken only from exactly three parts, as in
            // "reproduct_gacha_event_open,theme_id=5,gacha_id=7", which gives 5 and 7. Otherwise
            // the event opens without them.
            return parts.Length == 3 && NamesGacha(1) ? memory with { ThemeId = Number(1), GachaId = Number(2) } : memory;
        }

        // A third part other than "is_trial" is the store to return to, and "is_trial" counts only
        // at the end: "theme_id=101,gacha_id=1010,winterstore,is_trial" gives both the store and
        // the trial list.
        if (NamesGacha(0))
        {
            return new()
            {
                ThemeId = Number(0),
                GachaId = Number(1),
                UndoStoreId = parts is [_, _, not "is_trial" and var store, ..] ? store : "",
                ListKind = parts[^1] == "is_trial" ? LootBoxStatusType.Trial : LootBoxStatusType.Normal,
            };
        }

        if (isSingle && Starts(0, "closed")) return new() { ListKind = LootBoxStatusType.Closed };
        return isSingle && Starts(0, "trial") ? new() { ListKind = LootBoxStatusType.Trial } : new();

        bool Starts(int at, string prefix) => at < parts.Length && parts[at].StartsWith(prefix, StringComparison.Ordinal);
        bool NamesGacha(int at) => Starts(at, "theme_id=") && Starts(at + 1, "gacha_id=");
        // Gives what stands between the first "=" and the next one, or an empty string if the
        // prefix or the "=" is missing.
        string Value(int at, string prefix) => Starts(at, prefix) ? parts[at].Split('=').ElementAtOrDefault(1) ?? "" : "";
        int Number(int at) => int.TryParse(Value(at, ""), CultureInfo.InvariantCulture, out var number) ? number : 0;
    }
}
