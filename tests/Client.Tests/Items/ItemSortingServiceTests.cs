/*
 * Checks how item lists are sorted and filtered, and how a screen's settings are saved. The
 * constructor loads the master data, marks the shirt as a favourite, locks the hat and only then
 * builds the service. Most tests pass the owned list through an Execute method and compare the
 * result as a line of short names. Without a chosen sort key the newest items come first, which
 * explains the order in the filter cases.
 */
namespace Client.Tests.Items;

using Client.Tests.Master;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using static ItemTable;

public sealed class ItemSortingServiceTests : IDisposable
{
    /// <summary>
    /// The server knows one route, "shop", which leads to the hat and the bed.
    /// </summary>
    readonly OnlinePhone phone =
        new(All, new ItemObtainRouteDataReply { List = { new ObtainRoute { Route = "shop", ItemIdList = { Hat, Bed } } } });
    readonly ItemSortingService sorting;

    public ItemSortingServiceTests()
    {
        var master = phone.StartMaster();
        phone.Await(master.LoadAllAsync(true));
        var wishes = new UserWishlistModel(phone.Network, phone.Player, master.Item);
        wishes.ToggleFavorite(Shirt);
        wishes.ToggleItemLock(Hat);
        sorting = new(null!, master.Item, master.ItemObtainRoute, wishes, phone.Prefs);
    }

    public void Dispose() => phone.Dispose();

    /// <summary>
    /// Shirt and dress share stock and time, so their order shows the tie-break. Vozi and the
    /// unknown id must be left out of the results, although they have the highest stock and the
    /// latest time.
    /// </summary>
    static readonly UserItem[] owned =
    [
        new() { Id = Hat, Stock = 1, UpdateTime = 20 },
        new() { Id = Shirt, Stock = 2, UpdateTime = 10 },
        new() { Id = Dress, Stock = 2, UpdateTime = 10 },
        new() { Id = Bed, Stock = 5, UpdateTime = 30 },
        new() { Id = Vozi, Stock = 9, UpdateTime = 90 },
        new() { Id = "unknown", Stock = 9, UpdateTime = 90 },
    ];

    static readonly Dictionary<string, string> names = new() { [Hat] = "hat", [Shirt] = "shirt", [Dress] = "dress", [Bed] = "bed" };

    /// <summary>
    /// An item without a short name makes the lookup throw, so one that should have been left out
    /// fails the test.
    /// </summary>
    static string Names(IEnumerable<UserItem> items) => string.Join(' ', items.Select(item => names[item.Id]));

    /// <summary>
    /// Ascending is the exact mirror of descending, ties included. By stock, bed 5, dress 2, shirt
    /// 2 and hat 1 become hat, shirt, dress, bed.
    /// </summary>
    [Theory]
    [InlineData(ItemSortType.Get, "bed hat dress shirt", "shirt dress hat bed")]
    [InlineData(ItemSortType.Recommend, "bed hat dress shirt", "shirt dress hat bed")]
    [InlineData(ItemSortType.Release, "dress shirt hat bed", "bed hat shirt dress")]
    [InlineData(ItemSortType.Rarity, "dress hat shirt bed", "bed shirt hat dress")]
    [InlineData(ItemSortType.Stock, "bed dress shirt hat", "hat shirt dress bed")]
    [InlineData(ItemSortType.ItemType, "bed hat dress shirt", "shirt dress hat bed")]
    [InlineData(ItemSortType.Favorite, "shirt bed hat dress", "dress hat bed shirt")]
    public void Lists_are_sorted_by_their_key_and_then_by_type(ItemSortType type, string descending, string ascending)
    {
        Assert.Equal(descending, Names(sorting.Execute(owned, new() { SortType = type })));
        Assert.Equal(ascending, Names(sorting.Execute(owned, new() { SortType = type, Ascending = true })));
    }

    /// <summary>
    /// Values within one filter are alternatives, while different filters must all agree. The shirt
    /// is BLUE but Normal, so adding the rarities SuperRare and Rare leaves the dress alone. An
    /// unknown route such as "gone" does no harm beside "shop", and a name in hiragana does not
    /// match one in katakana.
    /// </summary>
    public static TheoryData<string, ItemSortingParameter> Filters => new()
    {
        { "dress shirt", new() { ColorTypeFilter = [ColorType.BLUE, ColorType.GOLD] } },
        { "dress", new() { ColorTypeFilter = [ColorType.BLUE], RarityFilter = [ItemRarity.SuperRare, ItemRarity.Rare] } },
        { "bed", new([ItemCategory.Pot]) },
        { "bed hat", new() { ObtainRouteFilter = ["gone", "shop"] } },
        { "hat", new() { LockStatusFilter = [LockStatus.Locked] } },
        { "bed dress shirt", new() { LockStatusFilter = [LockStatus.Unlocked, LockStatus.CantPresent] } },
        { "shirt", new() { FavoriteItemFilter = true } },
        { "dress", new() { NameFilter = "ドレス" } },
        { "", new() { NameFilter = "どれす" } },
        { "bed hat dress shirt", new() { ReleaseYearFilter = [2021], ReleaseMonthFilter = [4, 5] } },
        { "", new() { ReleaseYearFilter = [2022] } },
    };

    [Theory]
    [MemberData(nameof(Filters), DisableDiscoveryEnumeration = true)]
    public void Every_filter_in_use_must_let_an_item_pass(string expected, ItemSortingParameter param) =>
        Assert.Equal(expected, Names(sorting.Execute(owned, param)));

    [Fact]
    public void What_is_tried_on_leads_the_list_even_if_not_owned()
    {
        // Shirt and dress lead in the order given, although the dress is not owned. The hat then
        // comes before the newer bed because it is in the second list, while HairSet, neither
        // owned nor in the first list, is left out.
        Assert.Equal("shirt dress hat bed",
            Names(sorting.ExecuteForTryOn(owned.Where(item => item.Id != Dress), [Shirt, Dress], [Hat, HairSet], new())));
        // The hat has a stock of 1 and drops out; the others have at least 2.
        Assert.Equal("bed dress shirt", Names(sorting.ExecuteForDouble(owned, new())));
    }

    [Fact]
    public void Each_screen_keeps_its_settings_while_they_are_to_be_kept()
    {
        var before = sorting.GetSavedParameter(FilterUsingScene.Catalog, null);
        var changed = new ItemSortingParameter(before)
        {
            SortType = ItemSortType.Rarity,
            RarityFilter = [ItemRarity.Rare],
            ObtainRouteFilter = ["shop"],
            IsSaveFilterSetting = true,
        };
        var told = 0;
        // This save changes nothing but IsHideCantPresent. Of the two saves just one may call
        // back, as told shows below.
        sorting.SaveSortingParam(before, new(before) { IsHideCantPresent = true }, _ => told++);
        sorting.SaveSortingParam(before, changed, _ => told++);

        var kept = sorting.GetSavedParameter(FilterUsingScene.Catalog, null);
        Assert.True(kept.Equals(changed));
        Assert.Equal((1, FilterUsingScene.Catalog), (told, kept.WhereFilterUsed));
        // Settings belong to one scene, so what the catalog saved must not filter the present
        // screen.
        Assert.False(sorting.GetSavedParameter(FilterUsingScene.Present, null).IsValidFilter);

        // Saving with IsSaveFilterSetting off discards what was kept, and the next read gives the
        // default sort key Get again.
        sorting.SaveSortingParam(kept, new(kept) { IsSaveFilterSetting = false }, null);
        Assert.Equal(ItemSortType.Get, sorting.GetSavedParameter(FilterUsingScene.Catalog, null).SortType);
    }
}
