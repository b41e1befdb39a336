namespace Varnel.Ostrel.Server.Tests.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventTicketLottery;
using Varnel.Ostrel.Server.Events;
using Varnel.Ostrel.Server.World;
using static Varnel.Ostrel.Server.Tests.Shops.ShopWorld;

public sealed class TicketEventTests
{
    const string Roux = "1123-1-001-TK", CatalogTicket = "1124-1-001-TK";
    const string Fruit = "1050-1-001-FR", OtherFruit = "1050-1-005-FR", FruitWithoutBadge = "1050-1-008-FR";

    [Fact]
    public async Task A_turn_takes_the_price_of_the_moment_and_tickets_end_with_their_week()
    {
        await using var world = await StartAsync();
        var player = await JoinInWeekOfAsync(world, "lottery");
        var tickets = Act(world, player, (Lottery lottery) => lottery.Tickets());
        var ticket = tickets.Ticket.ItemId;
        Give(world, player, ticket, 4);

        Assert.Throws<Refusal>(() => Turn(price: 2));
        Turn(price: 1);
        Assert.Throws<Refusal>(() => Turn(price: 1));
        Turn(price: 2);
        Assert.Throws<Refusal>(() => Turn(price: 2));
        Assert.Equal(1, Held(world, player, ticket));

        world.Time.Now = DateTimeOffset.FromUnixTimeMilliseconds(tickets.ExpireTime);
        Assert.Equal(0, Held(world, player, ticket));
        Give(world, player, Roux, 1);
        Assert.Throws<Refusal>(() => Turn(price: 1));

        void Turn(int price) =>
            Act(world, player, (TicketEvent running) => running.Turn(new TurnRequest { EventId = tickets.EventId, TicketCount = price }));
    }

    [Theory]
    [InlineData(2, 0)]
    [InlineData(3, 2)]
    public async Task Every_third_watering_brings_a_ticket_once_the_special_shop_is_open(int level, int tickets)
    {
        await using var world = await StartAsync();
        var player = await JoinInWeekOfAsync(world, "lottery");

        var reply = world.Server.World.Act(player.Id, call =>
        {
            call.Edit<Growth>(call.Me).Level = level;
            var waterings = new TreeActionReply();
            for (var i = 0; i < 7; i++) TicketEvent.Current(call)!.DropTicket(waterings);
            return waterings;
        });

        Assert.Equal(tickets, reply.VisibleRewardList.Count);
        Assert.Equal(tickets, Act(world, player, (Lottery lottery) => lottery.Tickets()).Ticket.Quantity);
    }

    [Theory]
    [InlineData(4, 2, OtherFruit, 2)]
    [InlineData(4, 1, OtherFruit, 0)]
    [InlineData(6, -3, OtherFruit, 0)]
    [InlineData(1, 11, OtherFruit, 0)]
    [InlineData(9, 9, OtherFruit, 0)]
    [InlineData(2, 1, CatalogTicket, 0)]
    [InlineData(4, 2, FruitWithoutBadge, 0)]
    public async Task Only_owned_fruit_in_whole_portions_within_the_days_limit_makes_tickets(int first, int second, string other, int made)
    {
        await using var world = await StartAsync();
        var player = await JoinInWeekOfAsync(world, "camp");
        Give(world, player, Fruit, 10);
        Give(world, player, other, 10);
        Give(world, player, "1051-1-001-BG", 1);
        Give(world, player, "1051-1-005-BG", 1);

        var refusal = Record.Exception(() => Act(world, player, (Camp camp) =>
            camp.ExchangeFruit([new() { ItemId = Fruit, Quantity = first }, new() { ItemId = other, Quantity = second }])));

        Assert.Equal(made == 0, refusal is Refusal);
        Assert.Equal(made, Held(world, player, Roux));
        Assert.Equal(made == 0 ? 10 : 10 - first, Held(world, player, Fruit));
        Assert.Equal(5 - made, Act(world, player, (Camp camp) => camp.Describe()).RemainExchangeCnt);
    }

    [Fact]
    public async Task Challenge_steps_come_once_and_the_catalog_keeps_its_limits()
    {
        await using var world = await StartAsync();
        var player = await JoinInWeekOfAsync(world, "camp");
        var entry = Act(world, player, (Camp camp) => camp.Describe()).CatalogItemList[0];
        Assert.Throws<Refusal>(Exchange);
        Give(world, player, Roux, 5);

        var turns = Enumerable.Range(0, 5)
            .Select(_ => Act(world, player, (Camp camp) => camp.Turn(new TurnRequest { EventId = camp.Id, TicketCount = 1 })));
        Assert.Equal([1, 0, 1, 0, 1], turns.Select(turn => turn.ChallengeReward.Count));

        Give(world, player, CatalogTicket, 100);
        var before = Held(world, player, CatalogTicket);
        for (var i = 0; i < entry.BuyLimit; i++) Exchange();
        Assert.Throws<Refusal>(Exchange);
        Assert.Equal(before - entry.BuyLimit * entry.NeedTicketCnt, Held(world, player, CatalogTicket));
        Assert.Equal(entry.BuyLimit, Held(world, player, entry.Item.ItemId));

        void Exchange() => Act(world, player, (Camp camp) => camp.ExchangeCatalog(entry.Id));
    }

    static async Task<TestPlayer> JoinInWeekOfAsync(TestWorld world, string kind)
    {
        var player = await world.JoinAsync();
        var week = world.Server.World.Act(player.Id, call => call.Calendar.Next(kind)!);
        world.Time.Now = DateTimeOffset.FromUnixTimeMilliseconds(week.Start);
        return player;
    }

    static TReply Act<TEvent, TReply>(TestWorld world, TestPlayer player, Func<TEvent, TReply> deed) where TEvent : TicketEvent =>
        world.Server.World.Act(player.Id, call => deed(TicketEvent.Find<TEvent>(call)));

    static int Held(TestWorld world, TestPlayer player, string itemId) =>
        world.Server.World.Act(player.Id, call => call.Get<OwnedItem>(call.Me, itemId).Stock);
}
