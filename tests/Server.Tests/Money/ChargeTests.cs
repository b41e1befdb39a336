/*
 * Checks that a store order becomes a credit once, for the right account and at the right time,
 * whatever happens between the steps. Each test starts its own world, takes a charge number,
 * places an order and then presents the receipt or logs in, which also credits orders left behind.
 * Waiting is simulated by moving the world's clock, forwards or backwards. After a restart, and in
 * a test that moves by days, the buyer is rebuilt from a new sign-in with the same Uid and device,
 * so that the account and its orders are found again.
 */
namespace Varnel.Ostrel.Server.Tests.Money;

using Google.Protobuf;
using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.Platform;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.Shops;
using Varnel.Ostrel.Server.World;

public sealed class ChargeTests
{
    const string Pack = "pack_daily", Weekly = "pass_weekly";
    const int PackVozi = 150;

    /// <summary>
    /// The server restarts after the number, after the order and after the first charge, so each
    /// following step can rely only on what was stored.
    /// </summary>
    [Fact]
    public async Task A_purchase_is_credited_once_though_the_server_stops_after_each_step()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var buyer = await Buyer.JoinAsync(world);
        var before = buyer.Vozi;

        var number = (await buyer.NumberAsync(Pack)).ChargeNoStr;
        await RestartAsync();
        var order = await buyer.OrderAsync(Pack);
        await RestartAsync();
        Assert.Equal(order, Assert.Single(await buyer.OrdersAsync()));
        // Ordering again while the first order is still open must return that same order, not a
        // second one to pay.
        Assert.Equal(order, await buyer.OrderAsync(Pack));
        var first = await buyer.ChargeAsync(number, Pack, order.Receipt);
        await RestartAsync();
        // The same number with the same receipt repeats the first answer. The wallet has still
        // grown by 150 only, not 300.
        var second = await buyer.ChargeAsync(number, Pack, order.Receipt);

        Assert.True(first.Success);
        Assert.Equal(first.VoziInfo, second.VoziInfo);
        Assert.Equal(first.TicketItems, second.TicketItems);
        Assert.Equal(first.ChangedInfo, second.ChangedInfo);
        Assert.Equal(before + PackVozi, buyer.Vozi);
        Assert.Equal(buyer.Vozi, second.VoziInfo.CurrentAmount);
        Assert.Equal(1, buyer.Act(call => call.Get<OwnedItem>(call.Me, first.TicketItems[0].ItemId).Stock));
        Assert.Null(first.SubscriptionInfo);
        // The part after the dot vouches for the claims before it, so it must not reach the log.
        Assert.DoesNotContain(world.Log, line => line.Contains(order.Receipt.Split('.')[1]));

        async Task RestartAsync()
        {
            await world.RestartAsync();
            // Act looks up world.Server at each call, so the old buyer can still read the Uid from
            // the restarted server. Its connection is replaced by that of the new sign-in.
            buyer = new(world, await world.SignInAsync(buyer.Act(call => call.Get<Server.Player.AccountState>(call.Me).Uid)), "phone");
        }
    }

    /// <summary>
    /// The first draw is ordered but paid late, and the clock moves a week either way before the
    /// second draw. The late payment must bring the items of the first draw, while the second stays
    /// on offer unchanged.
    /// </summary>
    [Theory]
    [InlineData(7)]
    [InlineData(-7)]
    public async Task A_trial_that_is_paid_late_brings_its_own_result_and_leaves_the_next(int daysLater)
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var buyer = await Buyer.JoinAsync(world);
        var theme = buyer.Act(call =>
        {
            // The level is raised first, since the themes are listed for this player at the trial
            // level.
            call.Edit<Growth>(call.Me).Level = call.Rules.Of<GachaRules>().TrialLevel;
            return Trials.Themes(call).First().Entry;
        });
        var first = buyer.Act(Draw);
        var number = (await buyer.NumberAsync(first.ProductInfo.ProductInfo.ProductId)).ChargeNoStr;
        var order = await buyer.OrderAsync(first.ProductInfo.ProductInfo.ProductId, Payment.Later);
        await buyer.Purchases.NoticePurchasePendingAsync(new NoticePendingReq { ChargeNoStr = number });

        world.Server.World.Move(TimeSpan.FromDays(daysLater));
        buyer = new(world, await world.SignInAsync(buyer.Act(call => call.Get<Server.Player.AccountState>(call.Me).Uid)), "phone");
        var second = buyer.Act(Draw);
        // The receipt is fetched again because the one returned at ordering dates from before the
        // payment.
        var receipt = Assert.Single(await buyer.OrdersAsync()).Receipt;
        var answer = await buyer.ChargeAsync(number, order.ProductId, receipt);

        Assert.Equal(first.ItemList.Sum(set => set.ItemList.Count), answer.AddItems.Sum(item => item.ItemCount));
        // Drawing again without paying gives the same result, so equality shows that the late
        // charge has not touched the second draw.
        Assert.Equal(second, buyer.Act(Draw));
        // Only the paid draw counts for the quest: the total equals the number of item sets in the
        // first draw, though two draws were made.
        Assert.Equal(first.ItemList.Count, buyer.Act(call => call.Get<TaskCounts>(call.Me).Ever(QuestTask.Gacha)));

        TurnTrial7GachaReply Draw(Call call) => Trials.Draw(call, theme.Id, theme.Detail.DetailInfoList[0].GachaId);
    }

    [Fact]
    public async Task The_next_trial_waits_a_week_but_not_for_a_clock_that_was_set_back()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var buyer = await Buyer.JoinAsync(world);
        buyer.Act(call => call.Edit<Growth>(call.Me).Level = call.Rules.Of<GachaRules>().TrialLevel);

        // Each pass ends the trial and moves the clock. The check at the top of the second pass
        // covers the full week; the one after the loop covers the jump back by 30 days, which must
        // not lengthen the wait.
        foreach (var days in (int[])[7, -30])
        {
            Assert.True(buyer.Act(Trials.IsOffered));
            world.Server.World.Act(buyer.Player.Id, Trials.End);
            Assert.False(buyer.Act(Trials.IsOffered));
            world.Server.World.Move(TimeSpan.FromDays(days));
        }
        Assert.True(buyer.Act(Trials.IsOffered));
    }

    [Fact]
    public async Task Only_players_can_order_and_no_player_without_end()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var buyer = await Buyer.JoinAsync(world);
        var orders = 0;

        Assert.Throws<Refusal>(() => Order("stranger", device: "any"));
        Assert.Throws<Refusal>(() =>
        {
            // Each order comes from a new device, so the refusal must depend on the buyer. The
            // counter rises only after an accepted order and thus holds their number when Place
            // refuses; the bound of 1000 ends the loop if it never does.
            for (; orders < 1000; orders++) Order(buyer.Act(Charges.BuyerOf), device: $"{orders}");
        });
        Assert.InRange(orders, 10, 100);

        // An older version took them.
        buyer.Act(call => call.Edit<StoreOrder>(0, "old").Buyer = "stranger");
        // The planted order bypassed Place, which refuses such a buyer. After the login the count
        // is back to the accepted orders, so the stranger's is gone and the buyer's own remain.
        await buyer.LogInAsync();
        Assert.Equal(orders, buyer.Act(call => call.All<StoreOrder>(0).Count));

        void Order(string by, string device) =>
            buyer.Act(call => PlatformStore.Place(call, device, new() { ProductId = Pack, Buyer = by, Payment = Payment.Paid }));
    }

    [Fact]
    public async Task Forged_foreign_misplaced_and_replayed_receipts_credit_nothing()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var (buyer, other) = (await Buyer.JoinAsync(world), await Buyer.JoinAsync(world, "tablet"));
        // Two numbers for the same product: one is charged properly, the spare one later tries to
        // use the same receipt again.
        var (number, spare) = ((await buyer.NumberAsync(Pack)).ChargeNoStr, (await buyer.NumberAsync(Pack)).ChargeNoStr);
        var dear = (await buyer.NumberAsync("vozi_9800")).ChargeNoStr;
        var theirs = (await other.NumberAsync(Pack)).ChargeNoStr;
        var receipt = (await buyer.OrderAsync(Pack)).Receipt;
        // Copies the claims of a genuine receipt and changes only the product, then joins them to
        // the unchanged second part, which no longer fits them.
        var claims = new Receipt(PlatformStoreTerms.Read(receipt)) { ProductId = "vozi_9800" };
        var forged = $"{Convert.ToBase64String(claims.ToByteArray())}.{receipt.Split('.')[1]}";
        var before = buyer.Vozi + other.Vozi;

        Assert.Equal(Charges.Forged, (await buyer.ChargeAsync(dear, "vozi_9800", forged)).Status);
        Assert.Equal(Charges.Forged, (await buyer.ChargeAsync(number, Pack, "no.receipt")).Status);
        // These three receipts are genuine. The first goes with a number for another product, the
        // second with another player's number, and the third is presented by another player with a
        // number of their own.
        Assert.Equal(Charges.WrongNumber, (await buyer.ChargeAsync(dear, "vozi_9800", receipt)).Status);
        Assert.Equal(Charges.WrongNumber, (await buyer.ChargeAsync(theirs, Pack, receipt)).Status);
        Assert.Equal(Charges.OtherBuyer, (await other.ChargeAsync(theirs, Pack, receipt)).Status);
        Assert.Equal(before, buyer.Vozi + other.Vozi);

        // The failed attempts have used up neither the number nor the receipt. Once credited, the
        // receipt is refused under the spare number, whereas the same number would repeat its
        // answer.
        Assert.True((await buyer.ChargeAsync(number, Pack, receipt)).Success);
        Assert.Equal(Charges.Replayed, (await buyer.ChargeAsync(spare, Pack, receipt)).Status);
        Assert.Equal(before + PackVozi, buyer.Vozi + other.Vozi);
    }

    /// <summary>
    /// A login credits an order that was confirmed without a charge, or one paid later and left for
    /// two days. A paid order that is unconfirmed on the same day is left alone, and a cancelled
    /// one brings nothing.
    /// </summary>
    [Theory]
    [InlineData(Payment.Paid, true, 0, PackVozi)]
    [InlineData(Payment.Paid, false, 0, 0)]
    [InlineData(Payment.Later, false, 2, PackVozi)]
    [InlineData(Payment.Cancelled, false, 2, 0)]
    public async Task An_order_that_its_device_has_given_up_is_credited_once_at_its_buyers_login(
        Payment payment, bool isConfirmed, int days, int vozi)
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var (buyer, other) = (await Buyer.JoinAsync(world), await Buyer.JoinAsync(world));
        var (before, theirs) = (buyer.Vozi, other.Vozi);
        // Both players share a device and hold numbers for the same product, the buyer even two.
        // One order may still bring only one credit.
        foreach (var player in new[] { buyer, buyer, other }) await player.NumberAsync(Pack);
        var order = await buyer.OrderAsync(Pack, payment);
        if (isConfirmed) await buyer.ConfirmAsync(order);
        world.Server.World.Move(TimeSpan.FromDays(days));

        // The other player logs in first, which would expose crediting by device; the buyer's
        // second login would expose a double credit.
        foreach (var player in new[] { other, buyer, buyer }) await player.LogInAsync();

        Assert.Equal((before + vozi, theirs), (buyer.Vozi, other.Vozi));
        // An order credited two days late does not block the pack on the day of its credit, so the
        // daily limit follows the purchase and not the crediting.
        var isSoldOutToday = vozi > 0 && days == 0;
        Assert.Equal(isSoldOutToday, buyer.Act(call => Ware.Find(call, Pack)!.Obstacle) is not null);
    }

    [Fact]
    public async Task A_deferred_order_counts_against_the_limit_and_is_credited_only_when_paid()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var buyer = await Buyer.JoinAsync(world);
        var number = (await buyer.NumberAsync("vozi_2600", age: 1)).ChargeNoStr;
        Assert.Empty((await buyer.OrderAsync("vozi_2600", Payment.Cancelled)).Receipt);
        var order = await buyer.OrderAsync("vozi_2600", Payment.Later);
        await buyer.Purchases.NoticePurchasePendingAsync(new NoticePendingReq { ChargeNoStr = number });

        // Nothing is paid yet, but the pending 2600 already fill the limit for age type 1, while
        // age type 2 still has room. This refusal comes as an RpcException, unlike that of a
        // sold-out product, which comes as ErrorInfo in the answer.
        var refusal = await Assert.ThrowsAsync<RpcException>(() => buyer.NumberAsync("vozi_2600", age: 1));
        Assert.Contains("\"3001\"", refusal.Status.Detail);
        Assert.Null((await buyer.NumberAsync("vozi_2600", age: 2)).ErrorInfo);
        Assert.Equal(Charges.NotPaidYet, (await buyer.ChargeAsync(number, "vozi_2600", order.Receipt)).Status);

        // Two minutes are enough for a deferred payment to go through; the store then lists the
        // order with a receipt that can be charged.
        world.Server.World.Move(TimeSpan.FromMinutes(2));
        Assert.True((await buyer.ChargeAsync(number, "vozi_2600", Assert.Single(await buyer.OrdersAsync()).Receipt)).Success);
    }

    [Fact]
    public async Task The_first_Vozi_are_doubled_once_also_if_they_are_paid_later_than_the_next()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var buyer = await Buyer.JoinAsync(world);
        var number = (await buyer.NumberAsync("vozi_9800")).ChargeNoStr;
        await buyer.OrderAsync("vozi_9800", Payment.Later);
        await buyer.Purchases.NoticePurchasePendingAsync(new NoticePendingReq { ChargeNoStr = number });

        // The pending purchase holds the doubling, so this later one brings a plain 120. When the
        // first is paid it still brings 2 * 9800 = 19600.
        Assert.Equal(120, Sum(await buyer.BuyAsync("vozi_120")));
        world.Server.World.Move(TimeSpan.FromMinutes(2));
        Assert.Equal(2 * 9800, Sum(await buyer.ChargeAsync(number, "vozi_9800", Assert.Single(await buyer.OrdersAsync()).Receipt)));

        // Adds paid and free Vozi, so the check does not depend on how the doubling is split
        // between them.
        static int Sum(StartChargeRes answer) => answer.VoziInfo.PaidAdd + answer.VoziInfo.FreeAdd;
    }

    [Fact]
    public async Task A_pass_moves_to_another_account_on_its_device_only_and_without_its_Vozi()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var (buyer, heir, stranger) = (await Buyer.JoinAsync(world), await Buyer.JoinAsync(world), await Buyer.JoinAsync(world, "tablet"));
        Assert.True((await buyer.BuyAsync(Weekly)).SubscriptionInfo.CanSubscriptionRecoveryEnergy);
        Assert.NotNull((await buyer.NumberAsync(Weekly)).ErrorInfo);
        // The order of a pass stays listed after its confirmation, which makes restoring possible;
        // it leaves the list when the seven days are over.
        var order = Assert.Single(await buyer.OrdersAsync());
        var before = heir.Vozi;

        // The stranger holds the same order but sends another device. The heir shares the buyer's
        // device, and the restore takes the pass away from the buyer.
        Assert.False((await stranger.RestoreAsync(order)).Success);
        Assert.True((await heir.RestoreAsync(order)).SubscriptionInfo.Active);
        Assert.Equal(before, heir.Vozi);
        Assert.False((await buyer.ShopAsync()).SubscriptionInfo.Active);

        world.Server.World.Move(TimeSpan.FromDays(7));
        Assert.False(heir.Act(Pass.Describe).Active);
        Assert.Empty(await buyer.OrdersAsync());
    }
}
