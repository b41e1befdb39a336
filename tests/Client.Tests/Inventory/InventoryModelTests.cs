/*
 * Checks which items InventoryModel lists, in what order and with which marks, without any
 * inventory layer. The constructor loads a small item table and one theme, then builds the user's
 * stock on top of it, and the expected lists rest on those numbers. Open makes a model for a mode
 * and tab, and Cells and Ids turn its output into plain lists. The tests then change the tab,
 * selection, wishes or recycling amounts and list again.
 */
namespace Client.Tests.Inventory;

using Client.Tests.Master;
using Varnel.Ostrel;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using static Client.Tests.Items.ItemTable;

/// <summary>
/// The player has 3 hats, a dress in the cloak, 2 wigs that both avatars wear, 2 beds that can't be given, fruit, and no shirt.
/// </summary>
public sealed class InventoryModelTests : IDisposable
{
    readonly OnlinePhone phone;
    readonly MasterHandler master;
    readonly UserModel user;
    /// <summary>
    /// Counts how often a model has asked for the wish list's last opening. The answers are 0,
    /// 1000, 2000 and so on, so each lies later than the one before.
    /// </summary>
    long visits;

    public InventoryModelTests()
    {
        var table = All;
        foreach (var item in table.ItemList)
        {
            // These two flags shape the expected lists: beds and fruit drop out where items are
            // given away, and fruit also where they are recycled.
            item.IsPresent = item.Id is not (Bed or Fruit);
            item.IsRecycle = item.Id != Fruit;
        }
        var theme = new ItemTheme { Name = "Home", StartAt = 1, ItemIdList = { Shirt, Bed, Hat } };
        theme.StoreList.Add(new StoreInfo { Id = "home" });
        phone = new(table, new ItemThemeDataReply { ThemeList = { theme } });
        master = phone.StartMaster();
        phone.Await(master.LoadAllAsync(true));
        user = new UserModel(phone.Network, master, () => SceneType.Pot, phone.Prefs, new());

        var time = 100;
        foreach (var (id, stock) in new[] { (Hat, 3), (Dress, 1), (HairSet, 2), (Bed, 2), (Fruit, 5), (Shirt, 0) })
        {
            user.OwnItem.Upsert(id, stock);
            // The times fall from 100 by one for each item, so a newest-first list follows the
            // order of this loop.
            user.OwnItem.GetOrDefault(id)!.UpdateTime = time--;
        }
        user.OwnItem.GetOrDefault(Dress)!.IsInsideCloak = true;
        var outfit = Varnel.Ostrel.Server.Room.Equipment.Complete(new Coordinate());
        outfit.Wearing.FrontHair.Id = FrontHair;
        // Both avatars wear the same hair. The clone keeps them from sharing one outfit object.
        user.FashionEntity.Update(outfit, outfit.Clone());
    }

    public void Dispose() => phone.Dispose();

    /// <summary>
    /// Some cases worked out: DOUBLE leaves out the dress, of which there is one copy. PRESENT also
    /// drops the beds and fruit, which can't be given. RECYCLE drops the hair set, since both of
    /// its copies are worn.
    /// </summary>
    [Theory]
    [InlineData(Mode.NORMAL, MainCategory.INVENTORY, Hat, Dress, HairSet, Bed, Fruit)]
    [InlineData(Mode.NORMAL, MainCategory.CLOAK, Dress)]
    [InlineData(Mode.MULTI_SELECT, MainCategory.DOUBLE, Hat, HairSet, Bed, Fruit)]
    [InlineData(Mode.PRESENT, MainCategory.INVENTORY, Hat, HairSet)]
    [InlineData(Mode.RECYCLE, MainCategory.INVENTORY, Hat, Bed)]
    [InlineData(Mode.CLOAK_IN, MainCategory.INVENTORY, Hat, HairSet, Bed)]
    [InlineData(Mode.CLOAK_OUT, MainCategory.INVENTORY, Dress)]
    [InlineData(Mode.FLEA_MARKET, MainCategory.INVENTORY, Shirt)]
    [InlineData(Mode.FLEA_MARKETSELECT, MainCategory.INVENTORY, Bed, Shirt)]
    [InlineData(Mode.ONLY_FRUIT, MainCategory.INVENTORY)]
    public void Each_mode_lists_its_own_items(Mode mode, MainCategory tab, params string[] expected)
    {
        var model = Open(mode, tab);
        // The list is set for every mode, so the cases also show that modes outside the flea
        // market ignore it. The id that was never owned must not produce a cell.
        model.UpdateFleaMarketUserItems([Shirt, Bed, "never owned"]);

        Assert.Equal(expected, Cells(model).Select(cell => cell.Id));
    }

    [Fact]
    public void Each_tab_remembers_the_tabs_above_it()
    {
        var model = Open(Mode.NORMAL, MainCategory.DOUBLE);
        model.InventoryCategory = InventoryCategory.FASHION;
        model.SubCategory = SubCategory.HAIR;

        // INVENTORY starts at ALL, untouched by the choice made under DOUBLE. Going back restores
        // HAIR, which leaves the hair set as the only cell.
        model.CurrentMainCategory = MainCategory.INVENTORY;
        Assert.Equal(SubCategory.ALL, model.SubCategory);
        model.CurrentMainCategory = MainCategory.DOUBLE;
        Assert.Equal(HairSet, Assert.Single(Cells(model)).Id);
    }

    [Fact]
    public void A_full_selection_offers_check_marks_only_on_what_is_picked()
    {
        var model = Open(Mode.MULTI_SELECT, MainCategory.DOUBLE);
        model.IsContinuousSelect = true;
        // With room for one item the hat fills the selection, so the bed is refused.
        model.Selection = new(maxSelectItemCount: 1, PeloraNoteExchangeItemType.Give);

        Assert.True(model.ToggleSelect(Hat));
        Assert.False(model.ToggleSelect(Bed));

        var cells = Cells(model);
        var common = ItemShow.Background | ItemShow.HavingCount;
        var picked = ItemShow.SelectCheckButton | ItemShow.SelectA | ItemShow.SelectExchangeGive;
        Assert.Equal(common | picked, cells.Find(cell => cell.Id == Hat)!.Options);
        // The bed gets no check button, because the selection is full, and carries CannotPresent
        // because its IsPresent flag is off.
        Assert.Equal(common | ItemShow.CannotPresent, cells.Find(cell => cell.Id == Bed)!.Options);
    }

    [Fact]
    public void Recycling_adds_up_and_spares_one_copy_and_worn_hair()
    {
        var model = Open(Mode.RECYCLE, MainCategory.INVENTORY);
        model.AddRecycleItem(Hat);
        model.AddRecycleItem(Bed);
        model.SetRecycleAmount(Hat, 2);
        // An amount of 0 is raised to 1, and adding the hat again leaves it at 2. That gives 2 + 1
        // = 3 items, worth 2 * 30 for the hats and 10 for the bed.
        model.SetRecycleAmount(Bed, 0);
        model.AddRecycleItem(Hat);

        Assert.Equal(3, model.RecycleTotalCount.CurrentValue);
        Assert.Equal(2 * 30 + 10, model.RecycleZorido.CurrentValue);
        // One of the three hats is kept, which leaves 2. Both hair sets are worn, which leaves 0.
        Assert.Equal(2, model.GetMaxRecycleAmount(Hat));
        Assert.Equal(0, model.GetMaxRecycleAmount(HairSet));
    }

    [Theory]
    [InlineData(MainCategory.INVENTORY, SubCategory.THEME_ALL, Hat, Bed)]
    [InlineData(MainCategory.INVENTORY, SubCategory.POT_ALL, Bed)]
    [InlineData(MainCategory.WISH, SubCategory.FASHION_ALL, Shirt)]
    public void Themes_show_used_up_items_only_as_wishes(MainCategory tab, SubCategory themeTab, params string[] expected)
    {
        Wish(Shirt);
        var model = Open(Mode.NORMAL, tab);
        model.InventoryCategory = InventoryCategory.THEME;
        model.SubCategory = themeTab;

        Assert.Equal(1, phone.Await(model.InitThemeItem()));
        var row = model.GetDisplayTheme(0)!;
        Assert.Equal(expected, row.Fashion.Concat(row.Pot).Select(item => item.Id));
        // The theme holds a shirt, a bed and a hat. Only the pot tab counts as complete, since its
        // one item, the bed, is owned while the shirt is missing from the others.
        Assert.Equal(themeTab == SubCategory.POT_ALL, model.IsCompleteTheme("home"));
    }

    [Fact]
    public void The_desired_section_offers_its_button_only_while_there_is_a_plain_wish_to_choose()
    {
        var model = Open(Mode.NORMAL, MainCategory.WISH);
        // Without wishes there are no rows at all, not even one for the button.
        Assert.Empty(model.GetWishItemRows());

        Wish(Shirt);
        Assert.True(Assert.Single(model.GetWishItemRows()[0].CellItemDataList).IsAddItemBtn);

        // Once the shirt is desired no plain wish is left to choose, so the shirt takes the
        // button's place.
        user.Wishlist.ToggleDesire(Shirt);
        Assert.Equal([Shirt], Ids(model.GetWishItemRows()[0]));
    }

    [Fact]
    public void A_wish_that_came_true_is_new_until_the_next_visit()
    {
        Wish(Hat);
        var model = Open(Mode.NORMAL, MainCategory.WISH);

        Assert.True(IsNew());
        Assert.False(IsNew());

        // Row 0 is the desired section and row 1 holds the plain wishes. The hat's UpdateTime of
        // 100 lies after the first opening time, 0, and before the next, 1000, so its badge shows
        // once.
        bool IsNew() => Assert.Single(model.GetWishItemRows()[1].CellItemDataList).CellItemData!.IsBadge;
    }

    [Fact]
    public void Another_players_lists_begin_with_what_could_be_swapped_and_hide_what_cannot_be_given()
    {
        Wish(Shirt);
        var model = Open(Mode.NORMAL, MainCategory.DOUBLE, isMine: false);
        model.SortingParam.SortType = ItemSortType.Recommend;
        // AddAt falls from 9 for the bed to 6 for the shirt, so the shirt would come last by time
        // alone.
        var entries = new[] { Bed, Dress, Hat, Shirt }
            .Select((id, at) => new ItemInfo { ItemId = id, AddAt = 9 - at, IsDesired = id == Shirt });
        model.SetCacheOthersList(new() { WishItemList = { entries }, DoubleItemList = { entries } });

        // The shirt leads because the player wishes for it, the dress and hat follow by AddAt, and
        // the bed is hidden.
        Assert.Equal([Shirt, Dress, Hat], Cells(model).Select(cell => cell.Id));

        model.CurrentMainCategory = MainCategory.WISH;
        // The desired shirt has its own row. Below it the hat overtakes the newer dress, because
        // the player has hats to spare but only one dress.
        Assert.Equal([[Shirt], [Hat, Dress]], model.GetWishItemRows().Select(Ids));
    }

    static List<CellItemData> Cells(InventoryModel model)
    {
        // The model lists from prepared cells, so they must be rebuilt after a change before the
        // count and the cells are read.
        model.UpdateCellDatas();
        return [.. Enumerable.Range(0, model.CellDataCount).Select(model.GetCellData)];
    }

    /// <summary>
    /// A cell without item data is the add button, and shows up in the result as the word button.
    /// </summary>
    static string[] Ids(WishCellRowData row) => [.. row.CellItemDataList.Select(cell => cell.CellItemData?.Id ?? "button")];

    InventoryModel Open(Mode mode, MainCategory tab, bool isMine = true) =>
        new(master, user, new(null!, master.Item, master.ItemObtainRoute, user.Wishlist, phone.Prefs))
        {
            Mode = mode,
            CurrentMainCategory = tab,
            IsMyInventory = isMine,
            GetWishListOpenTime = () => visits++ * 1000,
        };

    void Wish(string itemId)
    {
        user.Wishlist.ToggleWish(itemId);
        // The wait ends when the list holds any wish, so it suits the first wish of a test.
        phone.Until(() => user.Wishlist.WishList.Count > 0);
    }
}
