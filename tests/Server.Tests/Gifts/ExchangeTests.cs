namespace Varnel.Ostrel.Server.Tests.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Tests.Notes;
using Varnel.Ostrel.Server.World;
using static Pair;
using static Varnel.Ostrel.Proto.GiftboxExchangeStatus;

public sealed class ExchangeTests
{
    [Theory]
    [InlineData("answer execute", Executed, Executed)]
    [InlineData("answer restart execute", Executed, Executed)]
    [InlineData("20h answer 20h execute", Executed, Executed)]
    [InlineData("answer execute block", null, null)]
    [InlineData("ben-rejects", RejectedByPeer, RejectedBySelf)]
    [InlineData("ann-cancels", CancelledBySelf, CancelledByPeer)]
    [InlineData("answer ann-rejects", RejectedBySelf, RejectedByPeer)]
    [InlineData("answer ben-cancels", CancelledByPeer, CancelledBySelf)]
    [InlineData("answer unfriend", CancelledByPeer, CancelledBySelf)]
    [InlineData("answer block", null, null)]
    [InlineData("20h 20h", null, null)]
    [InlineData("answer 20h restart 20h", null, null)]
    [InlineData("set-back", null, null)]
    [InlineData("answer execute set-back", null, null)]
    public async Task Every_ending_crosses_or_returns_the_goods_once(
        string steps, GiftboxExchangeStatus? annSees, GiftboxExchangeStatus? benSees)
    {
        await using var pair = await StartAsync();
        var (annBefore, benBefore) = (pair.HoldingsOf(pair.Ann), pair.HoldingsOf(pair.Ben));
        var id = pair.Propose(pair.Ben.Id);
        foreach (var step in steps.Split(' ')) await TakeAsync(pair, id, step);

        Assert.Equal(annSees, ExchangesOf(pair.Ann).List(new()).List.SingleOrDefault()?.Status);
        Assert.Equal(benSees, ExchangesOf(pair.Ben).List(new()).List.SingleOrDefault()?.Status);
        foreach (var player in new[] { pair.Ann, pair.Ben })
        {
            AssertRefused(() => ExchangesOf(player).Accept(new() { ExchangeId = id.ExchangeId, OfferItems = pair.Offer(Hat, 1) }));
            AssertRefused(() => ExchangesOf(player).Execute(id));
            AssertRefused(() => ExchangesOf(player).Reject(id));
            AssertRefused(() => ExchangesOf(player).Cancel(id));
        }

        await pair.PassAsync(TimeSpan.FromDays(3));
        OpenAll(pair.Ann);
        OpenAll(pair.Ben);
        var crossed = steps.Contains("execute");
        Assert.Equal(crossed ? new(3, 1, annBefore.Vozi - pair.Offer(Blouse, 2).Price) : annBefore, pair.HoldingsOf(pair.Ann));
        Assert.Equal(crossed ? new(2, 4, benBefore.Vozi - pair.Offer(Hat, 1).Price) : benBefore, pair.HoldingsOf(pair.Ben));
    }

    [Fact]
    public async Task Goods_of_an_exchange_that_lapsed_during_a_long_absence_came_back_on_its_last_day()
    {
        await using var pair = await StartAsync();
        pair.Propose(pair.Ben.Id);
        var end = pair.Test.Time.Now.AddDays(1).ToUnixTimeMilliseconds();

        await pair.PassAsync(TimeSpan.FromDays(10));
        Assert.All(BoxOf(pair.Ann).ListV2(new()).Giftboxes, gift => Assert.Equal(end, gift.DeliveryTime));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(1000)]
    public async Task Returned_Vozi_are_of_the_kinds_that_were_paid(int free)
    {
        await using var pair = await StartAsync();
        pair.Act(pair.Ann, call =>
        {
            call.Edit<Wallet>(call.Me).PaidVozi = 500;
            call.Edit<Wallet>(call.Me).FreeVozi = free;
        });

        ExchangesOf(pair.Ben).Reject(pair.Propose(pair.Ben.Id));
        OpenAll(pair.Ann);

        var wallet = pair.Read(pair.Ann, call => call.Get<Wallet>(call.Me));
        Assert.Equal((500, free), (wallet.PaidVozi, wallet.FreeVozi));
    }

    [Fact]
    public async Task A_neighbour_answers_with_what_they_have_offered_on_the_players_page()
    {
        await using var pair = await StartAsync();
        var friend = pair.Read(pair.Ann, call => Neighbours.Named(call, "hachi"));
        var asked = pair.Read(pair.Ben, call => call.Content.Items.Values.First(item => item is { IsPresent: true, Rarity: ItemRarity.Normal }
            && call.Get<OwnedItem>(friend, item.Id).Stock == 0 && call.Get<OwnedItem>(pair.Ann.Id, item.Id).Stock == 0).Id);
        pair.Act(pair.Ann, call =>
        {
            call.Edit<Growth>(call.Me).Level = 3;
            Friendships.Set(call, friend, FriendStatus.Friend);
            call.Give(friend, [new Reward { ItemId = asked, Qty = 2 }], Source.Other);
            // What the player wishes for besides comes after it.
            foreach (var item in call.Content.Items.Values) ItemMarks.Add(call.Edit<ItemMarks>(call.Me).Wishes, item.Id, call.Now);
        });
        var page = new CreatePageParam(Reader.Page("求", category: Reader.Trade))
        {
            ItemIdList = { asked },
            ExchangeItemInfoList = { new ExchangeItemInfo { ItemId = asked, Type = PeloraNoteExchangeItemType.Wish } },
        };
        var id = new PeloraNote.PeloraNoteClient(pair.Ann.Connection).CreatePage(page).PageId;
        await pair.PassAsync(TimeSpan.FromMinutes(2));
        var board = new PeloraNote.PeloraNoteClient(pair.Ann.Connection);
        Assert.Contains(board.GetPageComments(new() { PageId = id, ListParam = new() }).CommentInfos, one => one.ItemIdList.Contains(asked));

        var exchange = pair.Propose(friend);
        await pair.PassAsync(TimeSpan.FromMinutes(1));

        Assert.Equal(asked, Assert.Single(ExchangesOf(pair.Ann).Detail(exchange).PeerItemList).ItemId);
    }

    [Fact]
    public async Task Nobody_acts_out_of_turn_and_strangers_see_nothing()
    {
        await using var pair = await StartAsync();
        var stranger = await pair.Test.JoinAsync();
        var id = pair.Propose(pair.Ben.Id);

        AssertRefused(() => ExchangesOf(pair.Ann).Accept(new() { ExchangeId = id.ExchangeId, OfferItems = pair.Offer(Blouse, 1) }));
        AssertRefused(() => ExchangesOf(pair.Ann).Execute(id));
        AssertRefused(() => ExchangesOf(pair.Ben).Cancel(id));
        AssertRefused(() => ExchangesOf(stranger).Detail(id));
        AssertRefused(() => ExchangesOf(stranger).Reject(id));
        await TakeAsync(pair, id, "answer");
        AssertRefused(() => ExchangesOf(pair.Ben).Execute(id));
        AssertRefused(() => ExchangesOf(pair.Ann).Cancel(id));
    }

    [Fact]
    public async Task Withdrawals_are_counted_by_the_day()
    {
        await using var pair = await StartAsync();
        for (var i = 0; i < 3; i++)
        {
            ExchangesOf(pair.Ann).Cancel(pair.Propose(pair.Ben.Id));
            Assert.All(OpenAll(pair.Ann).ItemList, item => Assert.True(item.KeepUpdateTime));
        }
        var id = pair.Propose(pair.Ben.Id);

        Assert.Equal(3, ExchangesOf(pair.Ann).Detail(id).CancelCount);
        AssertRefused(() => ExchangesOf(pair.Ann).Cancel(id));
        await pair.PassAsync(TimeSpan.FromHours(13));
        ExchangesOf(pair.Ann).Cancel(id);
        Assert.Equal(1, ExchangesOf(pair.Ann).Detail(id).CancelCount);
    }

    [Theory]
    [InlineData("hachi", Answered, Answered)]
    [InlineData("rose", RejectedByPeer, RejectedByPeer)]
    [InlineData("kon", Answered, CancelledByPeer)]
    public async Task Neighbours_answer_by_their_temper(string name, GiftboxExchangeStatus soon, GiftboxExchangeStatus later)
    {
        await using var pair = await StartAsync();
        var friend = pair.Read(pair.Ann, call => Neighbours.Named(call, name));
        pair.Act(pair.Ann, call => Friendships.Set(call, friend, FriendStatus.Friend));
        var id = pair.Propose(friend);

        await pair.PassAsync(TimeSpan.FromSeconds(30));
        Assert.Equal(soon, ExchangesOf(pair.Ann).Detail(id).Summary.Status);
        await pair.PassAsync(TimeSpan.FromMinutes(5));
        Assert.Equal(later, ExchangesOf(pair.Ann).Detail(id).Summary.Status);
    }

    static async Task TakeAsync(Pair pair, ExchangeActionRequest id, string step)
    {
        switch (step)
        {
            case "answer": ExchangesOf(pair.Ben).Accept(new() { ExchangeId = id.ExchangeId, OfferItems = pair.Offer(Hat, 1) }); break;
            case "execute": ExchangesOf(pair.Ann).Execute(id); break;
            case "ann-rejects": ExchangesOf(pair.Ann).Reject(id); break;
            case "ben-rejects": ExchangesOf(pair.Ben).Reject(id); break;
            case "ann-cancels": ExchangesOf(pair.Ann).Cancel(id); break;
            case "ben-cancels": ExchangesOf(pair.Ben).Cancel(id); break;
            case "unfriend": pair.Act(pair.Ben, call => Friendships.Set(call, pair.Ann.Id, FriendStatus.NoneFriend)); break;
            case "block": pair.Act(pair.Ben, call => Blocks.Block(call, pair.Ann.Id)); break;
            case "restart": await pair.PassAsync(TimeSpan.Zero, restart: true); break;
            case "20h": await pair.PassAsync(TimeSpan.FromHours(20)); break;
            case "set-back":
                await pair.PassAsync(TimeSpan.FromDays(-400));
                Assert.DoesNotContain("giftbox_exchange", pair.Read(pair.Ben, call => call.Get<Notices>(call.Me).Badges.Keys));
                break;
            default: throw new ArgumentException(step);
        }
    }
}
