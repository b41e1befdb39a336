/*
 * Checks how the shop's offers and bonuses depend on what a player has paid and on the date: the
 * month's steps, packs with a limit per period, limited offers and the monthly VIP gift. The tests
 * buy through Buyer, move the world's clock and then read the effect through Ware, MonthBonus or
 * Vips, or through the services a client calls. Several also set the clock back, because periods
 * are judged by the current time and later purchases may then lie in the future.
 */
namespace Varnel.Ostrel.Server.Tests.Money;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.VipMonth;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.Gifts;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

public sealed class VoziShopTests
{
    [Fact]
    public async Task The_months_steps_give_their_items_once_and_act_until_the_month_ends()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var buyer = await Buyer.JoinAsync(world);

        var first = await buyer.BuyAsync("vozi_9800");
        var second = await buyer.BuyAsync("vozi_9800");

        Assert.Equal(2 * 9800, first.VoziInfo.PaidAdd + first.VoziInfo.FreeAdd);
        Assert.Contains(first.BonusItems, item => item.Type == BonusItemType.SecondHelping);
        Assert.Contains(first.BonusItems, item => item.ItemId == "1110-1-001-FN");
        Assert.Equal(9800, second.VoziInfo.PaidAdd + second.VoziInfo.FreeAdd);
        Assert.Empty(second.BonusItems);
        // TotalExp covers this one call: 3 grow to 6 while the bonus acts, and the same call gives
        // 3 again next month.
        Assert.Equal(6, buyer.Act(call => call.Grow(3)).ExpInfo.TotalExp);
        Assert.Equal(20, buyer.Act(Yells.Status).SendLimit);
        Assert.True(buyer.Act(GiftPrices.HasDiscount));
        // Paid and confirmed but not charged, so the credit waits for the login in the next month.
        await buyer.NumberAsync("vozi_620");
        await buyer.ConfirmAsync(await buyer.OrderAsync("vozi_620"));

        // Moves to the very start of the next month, the first moment at which the old bonus must
        // be gone.
        world.Server.World.Move(TimeSpan.FromMilliseconds(buyer.Act(call => MonthBonus.Start(call, monthsAhead: 1) - call.Now)));
        Assert.Equal(3, buyer.Act(call => call.Grow(3)).ExpInfo.TotalExp);
        Assert.False(buyer.Act(GiftPrices.HasDiscount));

        // Last month's payment neither brings this month's increase nor uses it up.
        var before = buyer.Vozi;
        await buyer.LogInAsync();
        Assert.Equal(before + 620, buyer.Vozi);
        // The increase is 20 percent of 120, which is 24 free Vozi.
        Assert.Equal(120 * 20 / 100, buyer.Act(call => Ware.Find(call, "vozi_120")!).FreeVozi);
        // Kept from the time of the increase, to be presented after it has ended. The server must
        // then refuse the number instead of selling on the old terms.
        var increased = buyer.Act(call => Ware.Find(call, "vozi_120")!).Info.Permit;

        foreach (var _ in (int[])[1, 2])
            buyer.Act(call => Charges.TakeNumber(call, new TakeChargeNoReq { ProductId = "vozi_120", AgeType = Buyer.Adult }));
        // Each order is confirmed before the next is placed, so that the second is a new order and
        // not the open one returned again.
        foreach (var _ in (int[])[1, 2]) await buyer.ConfirmAsync(await buyer.OrderAsync("vozi_120"));
        before = buyer.Vozi;
        world.Server.World.Move(TimeSpan.FromDays(7));
        Assert.Equal(0, buyer.Act(call => Ware.Find(call, "vozi_120")!).FreeVozi);
        var late = new TakeChargeNoReq { ProductId = "vozi_120", AgeType = Buyer.Adult, Permit = increased };
        Assert.Equal(Ware.NotOnSale, buyer.Act(call => Charges.TakeNumber(call, late)).ErrorInfo?.ErrorMsg);
        await buyer.LogInAsync();
        // Both orders are credited after the increase has ended, yet one of them keeps it since it
        // was bought in time: 2 * 120 + 24 = 264.
        Assert.Equal(before + 2 * 120 + 120 * 20 / 100, buyer.Vozi);
    }

    [Theory]
    [InlineData(1999, 0)]
    [InlineData(2000, 1)]
    public async Task A_months_step_opens_at_exactly_its_amount(int price, int bonusExp)
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var buyer = await Buyer.JoinAsync(world);

        // Asks about a price still to be paid, so it must come before the charge is stored.
        Assert.Equal(bonusExp > 0, buyer.Act(call => MonthBonus.ReachIcon(call, price)) != "");
        buyer.Act(call =>
        {
            // Written straight into the world's data, which allows a total just below and exactly
            // at the step without a product of that price.
            var charge = call.Edit<Charge>(call.Me, "paid");
            (charge.Price, charge.CreditedAt, charge.Answer) = (price, call.Now, new());
            return charge;
        });
        Assert.Equal(5 + bonusExp, buyer.Act(call => call.Grow(5)).ExpInfo.TotalExp);
    }

    [Fact]
    public async Task What_was_bought_before_the_clock_was_set_back_takes_no_earlier_months_increase()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var buyer = await Buyer.JoinAsync(world);
        await buyer.BuyAsync("vozi_9800");

        world.Server.World.Move(TimeSpan.FromDays(61));
        buyer = new(world, await world.SignInAsync(buyer.Act(call => call.Get<Server.Player.AccountState>(call.Me).Uid)), "phone");
        await buyer.BuyAsync("vozi_120");
        // 61 days forward and 30 back end 31 days after the first purchase. The vozi_120 bought on
        // day 61 now lies in the future and must not count as having used this month's increase.
        world.Server.World.Move(TimeSpan.FromDays(-30));

        Assert.Equal(120 * 20 / 100, buyer.Act(call => Ware.Find(call, "vozi_120")!).FreeVozi);
    }

    [Theory]
    [InlineData("pack_daily", 1)]
    [InlineData("pack_sunny", 4)]
    [InlineData("pack_violet", 31)]
    [InlineData("pack_daily", -1)]
    [InlineData("pack_violet", -31)]
    public async Task A_pack_that_is_sold_out_comes_back_with_its_period_and_if_the_clock_is_set_back(string pack, int days)
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        // A fixed Wednesday makes the periods predictable: 4 days later is Sunday, 17 January, and
        // 31 days later is 13 February. The negative cases end on 12 January and 13 December.
        world.Time.Now = new(2027, 1, 13, 3, 0, 0, TimeSpan.Zero);
        var buyer = await Buyer.JoinAsync(world);

        await buyer.BuyAsync(pack);
        // Shows that the pack is sold out, without which the check after the move would prove
        // nothing.
        Assert.NotNull((await buyer.NumberAsync(pack)).ErrorInfo);

        world.Server.World.Move(TimeSpan.FromDays(days));
        Assert.Null(buyer.Act(call => Ware.Find(call, pack)!).Obstacle);
    }

    [Fact]
    public async Task A_limited_offer_greets_until_it_has_been_seen_and_lasts_a_day()
    {
        await using var world = await TestWorld.StartAsync(options => TestWorld.Built(options) with { Popups = true });
        var buyer = await Buyer.JoinAsync(world);
        var home = new Home.HomeClient(buyer.Player.Connection);
        Assert.Empty((await home.GetMyHomeInfoAsync(new Empty())).ShopInfoList);
        Assert.NotNull((await buyer.NumberAsync("pack_level6")).ErrorInfo);

        buyer.Act(call => call.Edit<Growth>(call.Me).Level = 6);
        // The answer is ignored on purpose: the offer must still be there at the next call, since
        // being sent does not count as being seen.
        await home.GetMyHomeInfoAsync(new Empty());
        var offer = Assert.Single((await home.GetMyHomeInfoAsync(new Empty())).ShopInfoList);
        // Fetching the image is what marks the offer as seen. The next home call no longer brings
        // it, but the shop still lists it.
        using (var web = new HttpClient()) Assert.NotEmpty(await web.GetByteArrayAsync(new Uri(offer.ImageUrl)));
        Assert.Empty((await home.GetMyHomeInfoAsync(new Empty())).ShopInfoList);
        Assert.Single((await buyer.ShopAsync()).LimitedPackShopInfoList);

        world.Server.World.Move(TimeSpan.FromDays(1));
        Assert.NotNull(buyer.Act(call => Ware.Find(call, "pack_level6")!).Obstacle);
    }

    [Fact]
    public async Task The_VIP_gift_goes_once_to_who_has_earned_it_and_picks_by_the_rules()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var buyer = await Buyer.JoinAsync(world);
        var vip = new VipMonth.VipMonthClient(buyer.Player.Connection);
        var month = (await vip.GetAnnounceAsync(new Empty())).VipMonthId;
        int[] picks = [.. Enumerable.Range(1, buyer.Act(Vips.Current).Gift.MaxSelectNum)];
        // The picks themselves are valid; they are refused because nothing has been bought yet.
        await Assert.ThrowsAsync<RpcException>(() => SelectAsync(month, picks));

        await buyer.BuyAsync("vozi_9800");
        // The announcement read before the purchase does not count. Only reading it after the gift
        // was earned clears the flag.
        Assert.True(buyer.Act(Vips.WantsAnnouncement));
        await vip.GetAnnounceAsync(new Empty());
        Assert.False(buyer.Act(Vips.WantsAnnouncement));
        // One pick too few, one too many, a duplicate and an unknown id. If three may be picked,
        // these are {2, 3}, {1, 2, 3, 6}, {2, 3, 2} and {2, 3, 99}; the last two have the right
        // count, so counting alone would not catch them.
        foreach (var wrong in (int[][])[picks[1..], [.. picks, 6], [.. picks[1..], 2], [.. picks[1..], 99]])
            await Assert.ThrowsAsync<RpcException>(() => SelectAsync(month, wrong));
        await Assert.ThrowsAsync<RpcException>(() => SelectAsync("202001", picks));

        // Succeeds after all the refusals, so a wrong selection does not use up the gift.
        var rewards = (await SelectAsync(month, picks)).Rewards;
        Assert.Equal(picks.Length, rewards.Count);
        await Assert.ThrowsAsync<RpcException>(() => SelectAsync(month, picks));

        // Owning the reward gives no bonus; it begins when the item is worn.
        Assert.Equal(0, buyer.Act(Vips.WornBonus));
        buyer.Act(call => call.Edit<Outfits>(call.Me).First.Wearing.Onepiece = new() { Id = rewards[0].ItemId });
        Assert.Equal(1, buyer.Act(Vips.WornBonus));

        async Task<VipMonthSelectReply> SelectAsync(string id, int[] ids) =>
            await vip.SelectItemDistAsync(new VipMonthSelectRequest { VipMonthId = id, DistIds = { ids } });
    }
}
