/*
 * Tests the flea market from both sides of the counter, and the neighbours who visit it as
 * customers or keep stalls of their own. OpenAsync prepares the players; List puts one of Ann's
 * items on display and Buy purchases it with the price noted in the listing. A listing is a
 * snapshot from a reply, so one that is kept while the stall changes plays the customer with an
 * outdated page. Failures come in two forms: a purchase that came too late returns a
 * FailureReason, while a forbidden request throws and is checked with AssertRefused.
 */
namespace Varnel.Ostrel.Server.Tests.Market;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Server.Market;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Tests.Gifts;
using Varnel.Ostrel.Server.World;
using static Varnel.Ostrel.Proto.FleaMarketPurchaseFailureReason;
using static Varnel.Ostrel.Server.Tests.Gifts.Pair;

/// <summary>Ann keeps the stall, Ben buys.</summary>
public sealed class MarketTests
{
    [Fact]
    public async Task Goods_and_money_add_up_and_nothing_is_bought_or_claimed_twice()
    {
        await using var pair = await OpenAsync();
        var (ann, ben) = (pair.HoldingsOf(pair.Ann), pair.HoldingsOf(pair.Ben));
        var listing = List(pair, Blouse, 199);

        Assert.True(Buy(pair, listing).Success);
        // Losing the race for an item is an ordinary reply with a reason, not an exception.
        Assert.Equal(PurchaseFailureReasonSoldOut, Buy(pair, listing).FailureReason);
        AssertRefused(() => MarketOf(pair.Ann).CancelDisplayItem(listing));
        AssertRefused(() => MarketOf(pair.Ann).ChangePrice(listing));
        // Clearing the sold item off the shelf must not lose its money, so HasRevenue stays true
        // until the claim.
        Assert.True(MarketOf(pair.Ann).CleanupSoldItemAll(new()) is { HasRevenue: true, DisplayList.Count: 0 });
        var claim = MarketOf(pair.Ann).ClaimRevenue(new());

        // A tenth of the price is kept back, rounded down: 199 less 19 is 180. Ben still pays the
        // full 199.
        Assert.Equal(180, claim.Vozi);
        Assert.False(claim.MyStoreInfo.HasRevenue);
        Assert.Empty(MarketOf(pair.Ann).ClaimRevenue(new()).ItemList);
        Assert.Equal(ann with { Blouses = 4, Vozi = ann.Vozi + 180 }, pair.HoldingsOf(pair.Ann));
        Assert.Equal(ben with { Blouses = 1, Vozi = ben.Vozi - 199 }, pair.HoldingsOf(pair.Ben));
        // The market price records what the buyer paid, not what the seller received.
        Assert.Equal(199, MarketOf(pair.Ann).GetItemConditionInfo(new() { Id = Blouse }).MaxMarketPrice);
    }

    [Fact]
    public async Task What_was_repriced_or_withdrawn_meanwhile_or_is_too_dear_costs_nothing()
    {
        await using var pair = await OpenAsync();
        var ben = pair.HoldingsOf(pair.Ben);
        // The order counts: repriced is the first on the shelf, so it is DisplayList[0] in the
        // reply below.
        var (repriced, withdrawn, dear) = (List(pair, Blouse, 100), List(pair, Blouse, 100), List(pair, Blouse, 9000));
        MarketOf(pair.Ann).ChangePrice(new() { DisplayId = repriced.DisplayId, Price = 120 });
        MarketOf(pair.Ann).CancelDisplayItem(withdrawn);

        // Buy sends the noted price of 100 while the stall now asks 120, so the sale is called off
        // instead of charging more than Ben saw.
        var stale = Buy(pair, repriced);
        Assert.Equal(PurchaseFailureReasonCancel, stale.FailureReason);
        Assert.Equal(120, stale.StoreInfo.DisplayList[0].Price);
        Assert.Equal(PurchaseFailureReasonCancel, Buy(pair, withdrawn).FailureReason);
        AssertRefused(() => Buy(pair, dear));
        // This listing carries the current price, so only the buyer is wrong: Ann may not buy from
        // her own stall.
        AssertRefused(() => Buy(pair, stale.StoreInfo.DisplayList[0], buyer: pair.Ann));
        AssertRefused(() => MarketOf(pair.Ann).CancelDisplayItem(withdrawn));
        Assert.Equal(ben, pair.HoldingsOf(pair.Ben));
        // Three of five blouses were listed and one came back, which leaves two on the shelf and
        // three in stock.
        Assert.Equal(3, pair.HoldingsOf(pair.Ann).Blouses);
    }

    [Fact]
    public async Task A_listing_keeps_to_the_prices_the_shelves_and_the_copies_that_are_free()
    {
        await using var pair = await OpenAsync();
        var terms = MarketOf(pair.Ann).GetItemConditionInfo(new() { Id = Blouse });
        // Picks something that stands in Ann's room.
        var placed = pair.Read(pair.Ann, call => call.Get<RoomLayout>(call.Me).Items.First(one => call.Item(one.ItemId).IsPresent).ItemId);
        // With tickets in stock, the refusal of one cannot come from a lack of copies. The hat is
        // the opposite case: Ann owns none.
        Give(pair, TestContent.Ticket, 3);
        (string Item, int Price)[] refused =
        [
            (Blouse, terms.MinPrice - 1), (Blouse, terms.MaxPrice + 1), (Blouse, -100),
            (Hat, 100), (placed, 100), (TestContent.Ticket, 100),
        ];
        Assert.All(refused, offer => AssertRefused(() => List(pair, offer.Item, offer.Price)));

        var cheapest = List(pair, Blouse, terms.MinPrice);
        AssertRefused(() => MarketOf(pair.Ann).ChangePrice(new() { DisplayId = cheapest.DisplayId, Price = terms.MaxPrice + 1 }));
        // Plenty of copies, so that the shelves run out and not the stock.
        Give(pair, Blouse, 50);
        // Counts from 1 because the cheapest blouse already takes a place. After the loop the
        // display holds MaxItemCount listings and the next one is refused.
        for (var i = 1; i < MarketOf(pair.Ann).GetEventInfo(new()).MaxItemCount; i++) List(pair, Blouse, terms.MaxPrice);
        AssertRefused(() => List(pair, Blouse, 100));
    }

    [Theory]
    [InlineData(31)]
    [InlineData(-31)]
    public async Task Last_copies_count_while_listed_and_for_the_month_of_their_sale(int daysLater)
    {
        await using var pair = await OpenAsync();
        var most = MarketOf(pair.Ann).GetEventInfo(new()).MaxOnlyOneItemCount;
        // Ann starts without hats, so each one is given and listed at once and is thus her last
        // copy.
        var listings = Enumerable.Range(0, most).Select(_ => ListLastHat()).ToList();
        Buy(pair, listings[0]);
        // The sold hat still takes up its share, or there would be room for this one.
        AssertRefused(() => ListLastHat());

        MarketOf(pair.Ann).CancelDisplayItem(listings[1]);
        // Only the withdrawn listing frees a place; the sold one goes on counting.
        Assert.Equal(1, MarketOf(pair.Ann).GetEventInfo(new()).RemainingOnlyOneItemCount);
        foreach (var listing in listings[2..]) MarketOf(pair.Ann).CancelDisplayItem(listing);
        // With the rest withdrawn, just the sale is left to count. It must lapse in another month,
        // whether the clock went forward or back.
        await pair.PassAsync(TimeSpan.FromDays(daysLater));
        Assert.Equal(most, MarketOf(pair.Ann).GetEventInfo(new()).RemainingOnlyOneItemCount);

        FleaMarketItemInfo ListLastHat()
        {
            Give(pair, Hat, 1);
            return List(pair, Hat, 100);
        }
    }

    [Fact]
    public async Task A_listed_last_copy_gives_up_its_place_in_the_cloak()
    {
        await using var pair = await OpenAsync();
        Give(pair, Hat, 1);
        new UserItemEntity.UserItemEntityClient(pair.Ann.Connection).UpdateCloakInfo(new() { Id = { Hat, Blouse } });
        List(pair, Hat, 100);
        // Four blouses remain after this, so the blouse keeps its place, while the only hat went
        // onto the shelf.
        List(pair, Blouse, 100);

        var cloak = pair.Read(pair.Ann, call => call.All<OwnedItem>(call.Me).Where(item => item.InCloak).ToList());
        Assert.Equal(Blouse, Assert.Single(cloak).Id);
    }

    [Fact]
    public async Task The_days_last_sale_closes_the_stall_until_tomorrow_and_the_history_pages_through_all()
    {
        await using var pair = await OpenAsync();
        var limit = MarketOf(pair.Ann).GetSalesHistory(new()).MaxSellLimit;
        Give(pair, Blouse, limit);
        // One listing more than may be sold in a day. The prices rise by one, so that a row in the
        // history tells which sale it was.
        var listings = Enumerable.Range(0, limit + 1).Select(place => List(pair, Blouse, 500 + place)).ToList();
        var replies = listings.ConvertAll(listing => Buy(pair, listing));
        Assert.Equal(limit, replies.Count(reply => reply.Success));
        Assert.False(replies[^1].StoreInfo.Purchasable);

        // The restart shows that sales and history are kept beyond the running server.
        await pair.PassAsync(TimeSpan.FromDays(1), restart: true);
        Assert.True(MarketOf(pair.Ann).GetStoreDetail(new()).Purchasable);
        // A page one shorter than the history leaves exactly one row for the second page.
        var first = MarketOf(pair.Ben).GetPurchaseHistory(new() { Limit = limit - 1 });
        var second = MarketOf(pair.Ben).GetPurchaseHistory(new() { Limit = limit - 1, LastId = first.LastId });
        // Newest first: the dearest blouse sold comes at the top and 500 at the end. The one at
        // 500 + limit is missing because it was not sold.
        Assert.Equal(Enumerable.Range(500, limit).Reverse(), first.List.Concat(second.List).Select(row => row.Price));
        Assert.Equal("", second.LastId);
    }

    [Fact]
    public async Task Year_old_sales_leave_the_history_but_stay_in_the_total_revenue()
    {
        await using var pair = await OpenAsync();
        Buy(pair, List(pair, Blouse, 100));
        MarketOf(pair.Ann).ClaimRevenue(new());
        await pair.PassAsync(TimeSpan.FromDays(366));
        Buy(pair, List(pair, Blouse, 200));
        MarketOf(pair.Ann).ClaimRevenue(new());

        var history = MarketOf(pair.Ann).GetSalesHistory(new());
        Assert.Equal(200, Assert.Single(history.List).Price);
        // The seller gets 90 of the first sale and 180 of the second, which makes 270, although
        // only the second is still listed.
        Assert.Equal(270, history.TotalRevenue);
    }

    [Fact]
    public async Task Customers_buy_what_is_fairly_priced_and_leave_the_rest()
    {
        await using var pair = await OpenAsync();
        List(pair, Blouse, 9000);
        // The fair price comes from the rules, so the test holds if the prices are tuned. Neither
        // Ann nor Ben buys here, so whatever sells went to other customers.
        List(pair, Blouse, pair.Read(pair.Ann, call => call.Rules.Of<MarketRules>().PriceOf(call.Item(Blouse)).Fair));
        await pair.PassAsync(TimeSpan.FromDays(2));

        Assert.Equal([false, true], MarketOf(pair.Ann).GetStoreDetail(new()).DisplayList.Select(listing => listing.SoldOut));
    }

    [Theory]
    [InlineData("2001-1-031-F", 60, 10, 12)]
    [InlineData("2001-2-004-P", 400, 2, 8)]
    public async Task Something_cheap_sells_each_day_and_something_dear_waits_for_a_full_purse(string item, int price, int least, int most)
    {
        await using var pair = await OpenAsync();
        // With a sale on record for today, the stall enters the twelve days from a known state.
        pair.Act(pair.Ann, call => call.Edit<Stall>(call.Me).LastSaleOn = call.Today);
        Give(pair, item, 20);
        for (var i = 0; i < 12; i++) List(pair, item, price);
        // Single days instead of one leap, with a sign-in after each.
        for (var day = 0; day < 12; day++) await pair.PassAsync(TimeSpan.FromDays(1));

        // Both bounds are included. Twelve are on the shelf, so the cheap item may miss two days
        // at most, while at least four of the dear one must be left.
        Assert.InRange(MarketOf(pair.Ann).GetStoreDetail(new()).DisplayList.Count(listing => listing.SoldOut), least, most);
    }

    [Fact]
    public async Task A_title_that_was_reset_follows_the_nickname_again()
    {
        await using var pair = await OpenAsync();
        var plain = MarketOf(pair.Ann).GetStoreDetail(new()).Title;
        MarketOf(pair.Ann).ChangeTitle(new() { Title = "はなや" });
        // Sending the default text back counts as a reset and is not stored as a title of Ann's
        // own, or the new nickname would not show below.
        MarketOf(pair.Ann).ChangeTitle(new() { Title = plain });

        pair.Act(pair.Ann, call => call.Edit<ProfileState>(call.Me).Nickname = "みどり");
        Assert.Equal("みどりさんのお店", MarketOf(pair.Ann).GetStoreDetail(new()).Title);
    }

    [Fact]
    public async Task Visits_lead_to_open_stalls_only_and_never_twice_in_a_row()
    {
        await using var pair = await OpenAsync();
        // Goods on Ann's own stall make it a place that a visit could lead to, so that IsMine is
        // put to the test.
        List(pair, Blouse, 100);
        pair.Act(pair.Ann, call => Neighbours.Befriend(call, 12));
        var market = MarketOf(pair.Ann);
        var open = market.GetOpenFriendShopList(new()).FriendInfos.Select(friend => friend.UserInfo.Mycode).ToList();
        // Goes round twice. With stalls A, B and C open, the visits must be A, B, C, A, B, C.
        var round = open.Concat(open).Select(_ => market.GetRandomFriendStoreDetail(new()).User.Mycode).ToList();
        // ToList keeps the thirty replies; without it each check below would make thirty new
        // visits.
        var strolls = Enumerable.Range(0, 30).Select(_ => market.GetRandomStoreDetail(new())).ToList();

        Assert.InRange(open.Count, 2, 11);
        Assert.Equal(open.Concat(open), round);
        Assert.All(strolls, stall => Assert.True(stall.Purchasable && !stall.User.IsMine && stall.DisplayList.Any(one => !one.SoldOut)));
        // Zipping the list with itself shifted by one pairs each visit with the next.
        Assert.DoesNotContain(strolls.Zip(strolls.Skip(1)), step => step.First.User.Mycode == step.Second.User.Mycode);
    }

    [Fact]
    public async Task No_neighbours_stall_stays_sold_out_closed_or_away()
    {
        await using var pair = await OpenAsync();
        // Starts with all keepers and loses those found open each day; whoever is left at the end
        // was closed for the eight days.
        var never = pair.Read(pair.Ann, call => Neighbours.All(call).Select(one => one.Owner).ToHashSet());

        for (var day = 0; day < 8; day++)
        {
            // ToList runs the filter inside Read, while its call is in use, and not later within
            // ExceptWith.
            never.ExceptWith(pair.Read(pair.Ann, call => never.Where(keeper => Stalls.IsOpen(call, keeper)).ToList()));
            pair.Test.Server.World.Move(TimeSpan.FromDays(1));
        }

        Assert.Empty(never);
    }

    static async Task<Pair> OpenAsync()
    {
        var pair = await StartAsync();
        pair.Act(pair.Ann, call =>
        {
            // Acting as Ann, the call may still edit Ben's state through his id.
            call.Edit<Growth>(call.Me).Level = call.Edit<Growth>(pair.Ben.Id).Level = 10;
            // Enough for the ordinary purchases in these tests, but not for the 9000 that count as
            // too dear.
            call.Give(pair.Ben.Id, [new Reward { ItemId = Wallet.VoziId, Qty = 5000 }], Source.Other);
        });
        return pair;
    }

    static EventFleaMarket.EventFleaMarketClient MarketOf(TestPlayer player) => new(player.Connection);

    static void Give(Pair pair, string itemId, int count) =>
        pair.Act(pair.Ann, call => call.Give(call.Me, [new Reward { ItemId = itemId, Qty = count }], Source.Other));

    /// <summary>
    /// The reply holds the whole display, with the new listing at its end.
    /// </summary>
    static FleaMarketItemInfo List(Pair pair, string itemId, int price) =>
        MarketOf(pair.Ann).DisplayItem(new() { ItemId = itemId, Price = price }).DisplayList[^1];

    /// <summary>
    /// Price is what the listing said when it was fetched, so an old listing makes an outdated
    /// offer.
    /// </summary>
    static FleaMarketPurchaseReply Buy(Pair pair, FleaMarketItemInfo listing, TestPlayer? buyer = null) => MarketOf(buyer ?? pair.Ben)
        .PurchaseItem(new() { Mycode = pair.CodeOf(pair.Ann.Id), DisplayId = listing.DisplayId, Price = listing.Price });
}
