/*
 * Takes one PresentModel through a whole gift: items are added, counted, priced and deleted, and
 * at last the stock falls. The steps build on each other, so their order matters.
 */
namespace Client.Tests.Presents;

using Varnel.Ostrel.Presents;
using Varnel.Ostrel.Proto;

public sealed class PresentModelTests
{
    [Fact]
    public async Task A_gift_keeps_its_limits_and_takes_only_the_prices_of_its_present_list()
    {
        using var game = await Play.InRoomAsync();
        var user = game.App.UserModel;
        var ids = game.App.Master.Item.Settings.Where(item => item.IsPresent && user.OwnItem.HavingCount(item.Id) < 1)
            .Take(10).Select(item => item.Id).ToList();
        user.OwnItem.Upsert(ids[0], 3);
        var gift = new PresentModel(user, game.App.Master.Item, new());

        // Unknown and repeated ids are passed over, which leaves eight. Adding one of these again
        // succeeds, a ninth item is refused.
        Assert.True(gift.Add(["unknown", ids[0], .. ids.Take(8)]));
        Assert.True(gift.Add([ids[0]]));
        Assert.False(gift.Add([ids[8]]));
        Assert.Equal(ids.Take(8), gift.Items.Select(item => item.Id));

        var forOneEach = Priced(gift);
        // Three increases from 1 stop at 2, with a stock of 3. Decrease stops at 1.
        for (var i = 0; i < 3; i++) gift.Increase(ids[0]);
        gift.Decrease(ids[1]);
        Assert.Equal(2, gift.Items[0].Count);
        Assert.Equal(1, gift.Items[1].Count);

        // These prices were made for one of each and no longer fit the counts. The new ones cover
        // 2 + 7 = 9 pieces at 10 each.
        Assert.False(gift.TakePrices(forOneEach));
        Assert.True(gift.TakePrices(Priced(gift)));
        Assert.Equal(90, gift.Offer.Price);
        gift.Delete(ids[1]);
        Assert.Empty(gift.Prices);

        user.OwnItem.Upsert(ids[0], -1);
        // Items that the player has none of are dropped, and the count of ids[0] falls from 2 to 1
        // with its stock.
        gift.UpdateStock();
        Assert.Equal([(ids[0], 1)], gift.Items.Select(item => (item.Id, item.Count)));
    }

    static PriceInfoList Priced(PresentModel gift) =>
        new() { PriceInfoList_ = { gift.Goods.Select(goods => new PriceInfo { Item = goods, Price = 10 * goods.Quantity }) } };
}
