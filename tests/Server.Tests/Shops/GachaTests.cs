/*
 * Checks gacha draws against a server world that each test starts and disposes for itself, so no
 * state passes from one test to another. Players act through gRPC clients on their own connection,
 * while tests that need many draws or a fixed seed build an OddsTable inside World.Act and draw
 * from it directly. What a draw cost or gave is read by comparing Stock before and after it.
 * DrawAsync is the common way to a valid draw: it asks for the theme's detail first and sends back
 * the price found there, because the server refuses a wrong one.
 */
namespace Varnel.Ostrel.Server.Tests.Shops;

using System.Globalization;
using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.Ratio;
using Varnel.Ostrel.Server.Shops;
using Varnel.Ostrel.Server.World;
using static ShopWorld;
using TutorialClient = Varnel.Ostrel.Proto.TutorialGacha.TutorialGacha.TutorialGachaClient;

public sealed class GachaTests
{
    const int Draws = 100_000;
    /// <summary>
    /// These are theme ids. The refusal test builds a gacha's id from them as ten times the theme
    /// plus the place, so Plain at place 0 is 1010.
    /// </summary>
    const int Plain = 101, FreeFirst = 102, WithPresent = 105, NoDuplicates = 106, Zorido = 108, TwoFashions = 110, Locked = 112,
        Ended = 201;

    [Fact]
    public async Task Each_gacha_draws_by_the_odds_that_it_shows()
    {
        await using var world = await StartAsync();
        var player = await world.JoinAsync();
        // A fixed seed repeats the same draws on each run, so with unchanged content the
        // statistical check can't pass once and fail the next time.
        var random = new Random(7);
        foreach (var (theme, period) in world.Server.World.Act(player.Id, call => call.Calendar.Running<GachaTheme>().ToList()))
        {
            var odds = await new Ratio.RatioClient(player.Connection).GachaRatioListAsync(new GachaId { ThemeId = theme.Id });
            var tables = world.Server.World.Act(player.Id, call =>
                GachaThemes.Detail(call, theme, period).DetailInfoList.Select(gacha => new OddsTable(call, theme, gacha)).ToList());
            // Tables and shown odds are paired by position, so the ratio list must keep the order
            // of DetailInfoList.
            foreach (var (table, shown) in tables.Zip(odds.RatioMapList))
            {
                // A reward is counted by its first item alone, which is also how the rows below
                // are looked up.
                var counts =
                    Enumerable.Range(0, Draws).CountBy(_ => table.Draw(random, TurnType.Single)[0].ItemList[0].ItemId).ToDictionary();
                foreach (var row in shown.RatioMap.Values.SelectMany(list => list.RatioList))
                {
                    // A changed ratio takes precedence over the normal one. The text is a
                    // percentage, so "2.5" becomes a share of 0.025, and the invariant culture
                    // keeps the decimal point readable on any machine.
                    var share = double.Parse(row.ChangedRatio == "" ? row.Ratio : row.ChangedRatio, CultureInfo.InvariantCulture) / 100;
                    // The spread is that of a binomial count. A share of 0.01 expects 1000 hits,
                    // the deviation is the root of 990, about 31.5, and counts from 843 to 1157
                    // pass. An item that never came counts as 0 and fails unless its share is
                    // tiny.
                    var fiveSigma = 5 * Math.Sqrt(Draws * share * (1 - share));
                    Assert.InRange(counts.GetValueOrDefault(row.Reward.ItemList[0].ItemId) - Draws * share, -fiveSigma, fiveSigma);
                }
            }
        }
    }

    /// <summary>
    /// The first row offers one Vozi too little and is the only one with a wrong price. The second
    /// asks for gacha 1019, which takes the right price to a place that isn't there.
    /// </summary>
    [Theory]
    [InlineData(Plain, 0, 1)]
    [InlineData(Plain, 9, 0)]
    [InlineData(Zorido, 0, 0)]
    [InlineData(Locked, 0, 0)]
    [InlineData(Ended, 0, 0)]
    [InlineData(1, 0, 0)]
    public async Task A_draw_that_is_not_on_offer_is_refused_and_costs_nothing(int themeId, int place, int priceError)
    {
        await using var world = await StartAsync();
        var player = await RichAsync(world);
        var client = new Gacha.GachaClient(player.Connection);
        var before = Stock(world, player);
        // The price comes from the theme's first gacha whatever the place, so the request can be
        // formed even for a gacha that doesn't exist.
        var price = (await client.ThemeDetailAsync(new ThemeIdRequest { ThemeId = themeId })).DetailInfoList[0].Price;
        var request = new TurnVoziRequest
        {
            ThemeId = themeId,
            GachaId = themeId * 10 + place,
            TurnType = TurnType.Single,
            Price = price - priceError,
        };

        // ResponseAsync is needed because the gRPC call object is awaitable but is no Task, and
        // ThrowsAsync wants a Task.
        await Assert.ThrowsAsync<RpcException>(() => client.TurnVoziAsync(request).ResponseAsync);

        Assert.Equal(before, Stock(world, player));
    }

    [Fact]
    public async Task Only_the_first_draw_is_free_and_seven_keep_their_own_discount()
    {
        await using var world = await StartAsync();
        var player = await RichAsync(world);

        (TurnType Turn, int Price)[] turns = [(TurnType.Single, 0), (TurnType.Multi, 300), (TurnType.Single, 50), (TurnType.Multi, 350)];
        // The order matters. The free single must not use up the discount of the first seven,
        // which still cost 300, and after that both kinds are at their full prices of 50 and 350.
        foreach (var (turn, price) in turns)
        {
            var before = Stock(world, player).Vozi;
            await DrawAsync(player, FreeFirst, turn);
            Assert.Equal(price, before - Stock(world, player).Vozi);
        }
    }

    [Fact]
    public async Task The_seventh_is_rare_and_a_present_comes_every_ten_draws_up_to_three_times()
    {
        await using var world = await StartAsync();
        // The clock is set before the player joins, to a day on which this theme is listed with
        // its present.
        world.Time.Now = Summer;
        var player = await RichAsync(world);
        var replies = new List<TurnVoziReply>();

        // Three singles shift the count, so that the sevens that follow cross the tens at uneven
        // places.
        for (var turn = 0; turn < 3; turn++) Assert.Empty((await DrawAsync(player, WithPresent, TurnType.Single)).PresentItemList);
        for (var turn = 0; turn < 12; turn++) replies.Add(await DrawAsync(player, WithPresent, TurnType.Multi));

        var items = world.Server.World.Content.Items;
        // The seventh place must hold at least a Rare item, which relies on ItemRarity being
        // declared in rising order.
        Assert.All(replies, reply => Assert.True(items[reply.ItemList[6].ItemList[0].ItemId].Rarity >= ItemRarity.Rare));
        // The totals after the sevens are 10, 17, 24, 31, 38, 45 and so on. Ten, twenty and thirty
        // are reached in replies 0, 2 and 3. Reply 5 passes forty but brings nothing, since three
        // presents are the limit.
        Assert.Equal([0, 2, 3], Enumerable.Range(0, replies.Count).Where(i => replies[i].PresentItemList.Count > 0));
    }

    [Fact]
    public async Task A_gacha_without_duplicates_gives_each_item_once_before_any_twice()
    {
        await using var world = await StartAsync();
        var player = await RichAsync(world);
        var odds = await new Ratio.RatioClient(player.Connection).GachaRatioListAsync(new GachaId { ThemeId = NoDuplicates });
        // The expected items come from the odds shown for the gacha at index 1, the same one that
        // place 1 draws from below.
        var left =
            odds.RatioMapList[1].RatioMap.Values.SelectMany(list => list.RatioList, (_, row) => row.Reward.ItemList[0].ItemId).ToHashSet();

        while (left.Count > 0)
        {
            // Seven at once are sold only while there are seven new ones.
            if (left.Count == 6) await Assert.ThrowsAsync<RpcException>(() => DrawAsync(player, NoDuplicates, TurnType.Multi, place: 1));
            // Remove returns false for an item that came before or isn't in the shown odds, so the
            // loop ends after exactly as many singles as there are items.
            Assert.True(left.Remove((await DrawAsync(player, NoDuplicates, TurnType.Single, place: 1)).ItemList[0].ItemList[0].ItemId));
        }

        // From now on the player is told that there is nothing new.
        var detail = await new Gacha.GachaClient(player.Connection).ThemeDetailAsync(new ThemeIdRequest { ThemeId = NoDuplicates });
        Assert.Contains("同じアイテムが出ます", detail.DetailInfoList[1].Caution);
        // With the whole lineup owned a single is still sold and gives one item, now a repeated
        // one.
        Assert.Single((await DrawAsync(player, NoDuplicates, TurnType.Single, place: 1)).ItemList);
    }

    [Fact]
    public async Task Seven_draws_without_duplicates_are_all_new_though_the_last_must_be_rare()
    {
        await using var world = await StartAsync();
        var player = await world.JoinAsync();
        var (theme, period) = world.Server.World.Act(player.Id, call => GachaThemes.Find(call, NoDuplicates));
        var lineup = theme.Prizes.Where(prize => prize.GachaId == theme.Detail.DetailInfoList[1].GachaId).ToLookup(prize => prize.Rarity);
        // Six Normal prizes and one Rare are left out, just enough for one draw of seven whose
        // last must be Rare. Rewards are protobuf messages and compare by value, which the set and
        // Except depend on.
        var missing = lineup[ItemRarity.Normal].Take(6).Append(lineup[ItemRarity.Rare].First()).Select(prize => prize.Reward).ToHashSet();
        foreach (var owned in lineup.SelectMany(prizes => prizes).Select(prize => prize.Reward).Except(missing))
            Give(world, player, owned.ItemList[0].ItemId, 1);

        // The table is built only after the gifts, in a call of this player, so that it can take
        // account of what is owned.
        var table = world.Server.World.Act(
            player.Id, call => new OddsTable(call, theme, GachaThemes.Detail(call, theme, period).DetailInfoList[1]));
        // One table serves twenty seeds, so a draw must leave it as it was. Sets are compared
        // because the order is free, and a duplicate would leave fewer than seven.
        for (var seed = 0; seed < 20; seed++) Assert.Equal(missing, table.Draw(new Random(seed), TurnType.Multi).ToHashSet());
    }

    [Fact]
    public async Task The_gachas_A_and_B_give_the_clothes_of_their_own_models()
    {
        await using var world = await StartAsync();
        var player = await world.JoinAsync();
        var detail = await new Gacha.GachaClient(player.Connection).ThemeDetailAsync(new ThemeIdRequest { ThemeId = TwoFashions });

        // The looks alternate between the two gachas: even indexes are matched with the first, odd
        // ones with the second.
        foreach (var (index, look) in detail.CoordeInfo.CoordinateList.Index())
        {
            // A look with a dress is judged by the dress and otherwise by its top.
            var clothes = look.Wearing.Onepiece is { Id: not "" } dress ? dress.Id : look.Wearing.Tops.Id;
            Assert.Contains(detail.DetailInfoList[index % 2].ItemList, prize => prize.ItemList[0].ItemId == clothes);
        }
    }

    [Fact]
    public async Task The_tutorial_gives_its_last_seven_different_draws_once_and_for_nothing()
    {
        await using var world = await StartAsync(NewPlayer.Tutorial);
        var player = await world.JoinAsync();
        var client = new TutorialClient(player.Connection);
        var before = Stock(world, player);
        // The request names no price, unlike that of an ordinary draw.
        var request = new TurnVoziRequest { ThemeId = 1, GachaId = 11, TurnType = TurnType.Multi };

        for (var turn = 0; turn < 5; turn++)
            Assert.Distinct((await client.TurnVoziAsync(request)).ItemList.Select(set => set.ItemList[0].ItemId));
        // Five draws have booked nothing yet, because only Confirm hands over the items.
        Assert.Equal(before, Stock(world, player));
        // The second Confirm has to be harmless: the stock may grow by 7 in total, not by 14 and
        // not by the 35 items drawn. Once confirmed, the tutorial refuses further draws.
        await client.ConfirmAsync(new Empty());
        await client.ConfirmAsync(new Empty());

        Assert.Equal(before with { Items = before.Items + 7 }, Stock(world, player));
        await Assert.ThrowsAsync<RpcException>(() => client.TurnVoziAsync(request).ResponseAsync);
    }

    /// <summary>
    /// The first row has two different tickets under one badge, the second the same ticket twice.
    /// Either way one is left after the first Take, so the badge must stay.
    /// </summary>
    [Theory]
    [InlineData("gacha_ticket", "1100-1-001-TK", "1100-1-002-TK")]
    [InlineData("exclusive_ticket", "1101-1-001-TK", "1101-1-001-TK")]
    public async Task A_badge_stays_until_the_last_ticket_of_its_kind_is_used(string badge, string first, string second)
    {
        await using var world = await StartAsync();
        var player = await world.JoinAsync();
        // The change and the look at the notices share one call, and the list is taken at that
        // call's time.
        bool HasBadgeAfter(Action<Call> change) => world.Server.World.Act(player.Id, call =>
        {
            change(call);
            return call.Get<Notices>(call.Me).ListAt(call.Now).NoticeList.Any(notice => notice.Key == badge);
        });
        Proto.Reward[] tickets = [new() { ItemId = first, Qty = 1 }, new() { ItemId = second, Qty = 1 }];

        Assert.True(HasBadgeAfter(call => call.Give(call.Me, tickets, Source.LevelUp)));
        Assert.True(HasBadgeAfter(call => call.Take(call.Me, first, 1, Source.Expired)));
        Assert.False(HasBadgeAfter(call => call.Take(call.Me, second, 1, Source.Expired)));
    }

    [Fact]
    public async Task The_ticket_that_ends_first_is_used_first()
    {
        const string ForAWeek = "1100-1-001-TK";
        await using var world = await StartAsync();
        var player = await world.JoinAsync();
        Give(world, player, ForAWeek, 1);
        // The tickets start on days 0 and 4. One is used on day 4, and by day 8 a week has passed
        // for the first but not for the second. Had the younger one been taken, the older would
        // have ended by now and the stock would be 0.
        world.Server.World.Move(TimeSpan.FromDays(4));
        Give(world, player, ForAWeek, 1);

        world.Server.World.Act(player.Id, call => call.Take(call.Me, ForAWeek, 1, Source.Other));
        world.Server.World.Move(TimeSpan.FromDays(4));

        Assert.Equal(1, world.Server.World.Act(player.Id, call => call.StockOf(ForAWeek)));
    }

    /// <summary>
    /// Draws at the price shown at that moment, which must be read anew each time because a free or
    /// discounted draw changes it. The place is an index into the theme's DetailInfoList.
    /// </summary>
    static async Task<TurnVoziReply> DrawAsync(TestPlayer player, int themeId, TurnType turnType, int place = 0)
    {
        var client = new Gacha.GachaClient(player.Connection);
        var gacha = (await client.ThemeDetailAsync(new ThemeIdRequest { ThemeId = themeId })).DetailInfoList[place];
        var price = turnType == TurnType.Multi ? gacha.PriceMulti : gacha.Price;
        return await client.TurnVoziAsync(
            new TurnVoziRequest { ThemeId = themeId, GachaId = gacha.GachaId, TurnType = turnType, Price = price });
    }
}
