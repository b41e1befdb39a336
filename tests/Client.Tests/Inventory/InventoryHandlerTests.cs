/*
 * Opens the inventory and the item history through their handlers and works them by tapping named
 * tabs. The tests then read the toggles, the visible nodes or the calls sent to the server. xUnit
 * builds a new instance for each case, so the phone and the handler are never shared, and Dispose
 * releases the handler before the game it was built on.
 */
namespace Client.Tests.Inventory;

using Varnel.Ostrel;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public sealed class InventoryHandlerTests : IDisposable
{
    readonly ItemPhone game = new();
    readonly InventoryHandler inventory;

    public InventoryHandlerTests() => inventory = new(game.App);

    /// <summary>
    /// Looked up at each read, so it gives the layer that is open at that moment.
    /// </summary>
    InventoryLayer Layer => game.App.LayerHandler.Find<InventoryLayer>()!;

    public void Dispose()
    {
        inventory.Dispose();
        game.Dispose();
    }

    [Theory]
    [InlineData(true, "doubleTab", "potTab")]
    [InlineData(false, "inventoryTab", "allTab")]
    public void An_opening_begins_with_the_last_tabs_only_if_asked_to(bool usePrevious, string mainTab, string tab)
    {
        game.Online.Await(inventory.OpenInventorySelectMode(onSelectedItem: null, new()));
        // Both tabs differ from those of a fresh opening, inventoryTab and allTab, so the second
        // opening reveals whether they were remembered.
        game.Tap("doubleTab");
        game.Tap("potTab");
        game.Back();

        game.Online.Await(inventory.OpenInventorySelectMode(onSelectedItem: null, new() { UsePreviousCategory = usePrevious }));

        Assert.True(Layer.MainCategory!.Node.Search(mainTab)!.Get<Q7Toggle>()!.On);
        Assert.True(Layer.InventoryFooter.Node.Search(tab)!.Get<Q7Toggle>()!.On);
    }

    [Theory]
    [InlineData(SubCategory.None, true)]
    [InlineData(SubCategory.FASHION_ALL, false)]
    public void A_fixed_theme_list_offers_no_choice(SubCategory fixedTo, bool offered)
    {
        game.Online.Await(inventory.OpenInventorySelectMode(onSelectedItem: null, new() { ItemCategoryFilterForTheme = fixedTo }));

        game.Tap("themeTab");

        Assert.Equal(offered, game.Shows("themeAllTab"));
    }

    [Fact]
    public void A_category_has_no_tab_before_it_opens()
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        var setting = new DisplaySetting();
        // The tree category opens an hour from now, 3,600,000 milliseconds, and the bed category
        // opened one millisecond ago.
        setting.CategoryDisplaySettingList.Add(new CategoryDisplaySetting { Category = ItemType.Tree, EnableDatetime = now + 3_600_000 });
        setting.CategoryDisplaySettingList.Add(new CategoryDisplaySetting { Category = ItemType.Bed, EnableDatetime = now - 1 });
        game.App.Master.Setting.UpdateMaster(new() { DisplaySetting = setting }, now);
        game.Online.Await(inventory.OpenInventorySelectMode(onSelectedItem: null, new()));

        game.Tap("potTab");

        Assert.False(game.Shows("treeTab"));
        Assert.True(game.Shows("bedTab"));
    }

    [Fact]
    public void A_sent_gift_reloads_the_history_only_while_it_lists_given_items()
    {
        using var history = new ItemHistoryHandler(game.App);
        history.Open();
        game.Phone.Run(1);
        Assert.False(Reloads());

        game.Tap("useTab");
        Assert.True(Reloads());

        game.Back();
        Assert.False(Reloads());

        bool Reloads()
        {
            // Clearing the log first keeps a GetHistory sent by the opening or by a change of tab
            // from being counted as a reload.
            game.Online.Log.Clear();
            history.SendPresent();
            game.Phone.Run(0.5);
            return game.Online.Calls.Contains("GetHistory");
        }
    }
}
