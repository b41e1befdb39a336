/*
 * Checks how owned items are grouped under the themes that offer them, in what order the groups
 * come and when a theme counts as complete. The constructor loads the master tables, gives the
 * player a shirt, a bed and a hat, and builds Closet, a small concrete model for fashion items.
 * Groups sends a sorting parameter through the model, and Show reads the resulting groups back by
 * index as text. The model keeps the groups of its latest request, which is why one test lets two
 * requests overlap.
 */
namespace Client.Tests.Items;

using Client.Tests.Master;
using Varnel.Ostrel;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using static ItemTable;

public sealed class ItemThemeModelTests : IDisposable
{
    static readonly long now = OnlinePhone.Start.ToUnixTimeMilliseconds();

    /// <summary>
    /// The two "blue" themes share a store and end up in one group under the first name. "Later"
    /// has not begun and "No store" has no store to be grouped by, so neither may appear.
    /// </summary>
    readonly OnlinePhone phone = new(All, new ItemThemeDataReply
    {
        ThemeList =
        {
            Theme("Blue", now - 3, "blue", [Dress, Shirt], [Hat]),
            Theme("Home", now - 2, "home", [Hat, Bed, HairSet]),
            Theme("Blue again", now - 1, "blue", [Shirt, Fruit]),
            Theme("Later", now + 1_000_000, "later", [Shirt]),
            new ItemTheme { Name = "No store", StartAt = 1, ItemIdList = { Shirt } },
        },
    });

    readonly UserItemModel items;
    readonly Closet closet;

    public ItemThemeModelTests()
    {
        var master = phone.StartMaster();
        phone.Await(master.LoadAllAsync(true));
        var user = new UserModel(phone.Network, master, () => SceneType.Dressup, phone.Prefs, new());
        items = user.OwnItemEntity;
        closet = new(user, master, new(null!, master.Item, master.ItemObtainRoute, user.Wishlist, phone.Prefs));
        foreach (var id in (string[])[Shirt, Bed, Hat])
        {
            items.Upsert(id, 1);
            // Fixed times replace those set by Upsert, so the hat is newer than the other two
            // whatever the clock says.
            items.GetOrDefault(id)!.UpdateTime = now - (id == Hat ? 5 : 10);
        }
    }

    public void Dispose() => phone.Dispose();

    static ItemTheme Theme(string name, long start, string store, string[] items, params string[] presents) =>
        new()
        {
            Name = name,
            StartAt = start,
            StoreList = { new StoreInfo { Id = store } },
            ItemIdList = { items },
            PresentIdList = { presents },
        };

    string Groups(ItemSortingParameter param)
    {
        closet.ThemeSortingParam = param;
        return Show(phone.Await(closet.GetThemeDisplayItems(param)));
    }

    string Show(int count) => string.Join(", ", Enumerable.Range(0, count).Select(at => closet.GetDisplayTheme(at)!)
        .Select(group => $"{group.Theme.Name}: {string.Join(' ', group.Items.Select(item => item.Id))}"));

    [Fact]
    public void Items_are_grouped_by_their_themes()
    {
        // Shirt appears twice because both blue themes list it, and Hat comes from the presents.
        // Bed is owned but is not fashion, while Dress and Fruit are not owned. Home began at now
        // - 2 and goes before Blue, which fits the now - 3 of the first blue theme and not the now
        // - 1 of the second.
        Assert.Equal($"Home: {Hat}, Blue: {Shirt} {Shirt} {Hat}", Groups(new() { SortType = ItemSortType.Release }));

        var turned = new ItemSortingParameter { SortType = ItemSortType.Release, Ascending = true };
        closet.ThemeSortingParam = turned;
        // A mere change of direction is answered at once from the groups already there, without a
        // new request. A null here would become 0 and make the text empty.
        var count = closet.TryTurnThemes(turned) ?? 0;
        Assert.Equal($"Blue: {Shirt} {Shirt} {Hat}, Home: {Hat}", Show(count));
        // A new name filter can change which items belong, so turning the old groups is not enough
        // and null tells the caller to ask anew.
        Assert.Null(closet.TryTurnThemes(new() { NameFilter = "a" }));

        // The id tried on is that of the store, not the theme's name, and it brings its group to
        // the front.
        closet.TryOnData.TryOnThemeIds.Add("blue");
        Assert.StartsWith("Blue", Groups(new()));
        Assert.Equal("", Groups(new() { ReleaseYearFilter = [2021] }));
    }

    [Fact]
    public void An_older_request_that_ends_later_changes_nothing()
    {
        var byRelease = new ItemSortingParameter { SortType = ItemSortType.Release };
        // Both requests are under way before either is awaited. The older one would give two
        // groups, yet after it ends the model must still hold the single group of the newer, and
        // the count it returns must fit that group.
        var older = closet.GetThemeItemsForTheme(byRelease, items.AllItems, isWish: false, _ => null);
        var newer = closet.GetThemeItems(byRelease, [items.GetOrDefault(Shirt)!]);

        Assert.Equal($"Blue: {Shirt} {Shirt}", Show(phone.Await(newer)));
        Assert.Equal($"Blue: {Shirt} {Shirt}", Show(phone.Await(older)));
    }

    [Fact]
    public void A_theme_is_complete_with_all_items_that_the_screen_shows()
    {
        // The list is created once; later changes of stock must reach it by themselves. HairSet is
        // the one missing piece of "home", and giving away the only Hat makes the theme incomplete
        // again.
        phone.Await(closet.CreateThemeCompleteList());
        Assert.False(closet.IsCompleteTheme("home"));

        items.Upsert(HairSet, 1);
        Assert.True(closet.IsCompleteTheme("home"));
        items.Upsert(Hat, -1);
        Assert.False(closet.IsCompleteTheme("home"));
    }

    sealed record Cell(string Id) : IDisplayItem;

    /// <summary>
    /// The category list admits fashion alone, which keeps Bed out of the groups and out of what a
    /// complete theme needs.
    /// </summary>
    sealed class Closet(IUserModel user, MasterHandler master, ItemSortingService sorting)
        : ItemThemeModel<Cell>(user, master, sorting, [ItemCategory.Fashion])
    {
        public override ItemSortingParameter ThemeSortingParam { get; set; } = new();

        protected override Cell CreateDisplayItem(UserItem item, ClientItemMst master, (bool, bool) enableFrame) => new(item.Id);
    }
}
