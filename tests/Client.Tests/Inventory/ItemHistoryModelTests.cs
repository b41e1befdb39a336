/*
 * Checks how the item history keeps a filter for its tab and loads its rows page by page from the
 * test server behind OnlinePhone. The constructor loads the master data before it builds the
 * model, then opens the Item and Get tab on which the tests start. Draw adds rows to the server's
 * history for the model to fetch.
 */
namespace Client.Tests.Inventory;

using Client.Tests.Master;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;
using static Client.Tests.Items.ItemTable;

public sealed class ItemHistoryModelTests : IDisposable
{
    static readonly ItemHistoryFilterType gacha = new(GetFilterType: ItemHistoryGetFilterType.GetGacha);

    readonly OnlinePhone phone = new(All);
    readonly ItemHistoryModel model;

    public ItemHistoryModelTests()
    {
        var master = phone.StartMaster();
        phone.Await(master.LoadAllAsync(true));
        model = new(phone.Network, master.Item, phone.Prefs);
        model.UpdateCategory(ItemHistoryCategory.Item, ItemHistorySearchType.Get);
    }

    public void Dispose() => phone.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_filter_comes_back_to_its_own_tab_if_it_is_to_be_remembered(bool remember)
    {
        model.UpdateFilter(gacha, remember);

        // The other tab must be unfiltered in both cases; what differs is whether the filter is
        // there again on the way back.
        model.UpdateCategory(ItemHistoryCategory.Item, ItemHistorySearchType.Use);
        Assert.False(model.CurrentFilterType.IsFiltering);
        model.UpdateCategory(ItemHistoryCategory.Item, ItemHistorySearchType.Get);
        Assert.Equal(remember, model.CurrentFilterType == gacha);
    }

    [Fact]
    public void Pages_follow_each_other_once_and_a_reload_begins_with_the_newest()
    {
        for (var count = 1; count <= 40; count++) Draw(count);
        model.UpdateFilter(gacha, sortSettingSaved: false);

        phone.Await(model.LoadFirstPageAsync());
        // Two loads at once must not add a page twice. The quantities 1 to 40 tell the rows apart,
        // so 40 down to 1 proves there is no gap and no repeat.
        phone.Await(Task.WhenAll(model.LoadNextPageAsync(), model.LoadNextPageAsync()));
        Assert.Equal(Enumerable.Range(1, 40).Reverse(), model.Rows.Select(row => row.Qty));
        Assert.False(phone.Await(model.LoadNextPageAsync()));

        Draw(99);
        phone.Await(model.LoadFirstPageAsync());
        Assert.Equal([99, 40], model.Rows.Take(2).Select(row => row.Qty));
    }

    void Draw(int count) => phone.Act(call => call.Give(call.Me, [new Reward { ItemId = Hat, Qty = count }], Source.Gacha));
}
