namespace Varnel.Ostrel.Server.Tests.Gifts;

using System.Text.Json;
using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.Gifts;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;
using static Pair;

public sealed class GiftTests
{
    [Fact]
    public async Task A_gift_arrives_with_its_sender_and_its_key_works_once()
    {
        await using var pair = await StartAsync();
        var before = pair.HoldingsOf(pair.Ann);
        var request = GiftTo(pair, pair.Ben.Id, Blouse, 4);
        new Present.PresentClient(pair.Ann.Connection).SendPresent(request);

        var gift = Assert.Single(BoxOf(pair.Ben).ListV2(new()).Giftboxes);
        Assert.Equal(pair.CodeOf(pair.Ann.Id), gift.User.Mycode);
        Assert.Equal(request.Message, gift.Text);
        AssertRefused(() => BoxOf(pair.Ann).OpenV2(new() { Key = gift.Key }));
        var twice = BoxOf(pair.Ben).OpenAll(new() { KeyList = { gift.Key, gift.Key } });
        Assert.False(twice.AllGiftOpened);
        AssertRefused(() => BoxOf(pair.Ben).OpenV2(new() { Key = gift.Key }));

        Assert.Equal(4, pair.HoldingsOf(pair.Ben).Blouses);
        Assert.Equal(new(1, 0, before.Vozi - request.Price), pair.HoldingsOf(pair.Ann));
        Assert.Equal(1, pair.Read(pair.Ann, call => call.Get<TaskCounts>(call.Me).Ever(QuestTask.GiftSend)));
        Assert.True(pair.Read(pair.Ben, call => Friendships.PointsWith(call, pair.Ann.Id).Gift) > 0);
    }

    [Fact]
    public async Task A_gift_that_breaks_a_rule_takes_nothing()
    {
        await using var pair = await StartAsync();
        var stranger = await pair.Test.JoinAsync();
        var nine = pair.Test.Server.World.Content.Items.Values.Where(item => item.IsPresent).Take(9).Select(item => item.Id).ToList();
        var goods = nine.Append(TestContent.Ticket).Select(id => new Reward { ItemId = id, Qty = 4 });
        pair.Act(pair.Ann, call => call.Give(call.Me, goods, Source.Other));
        var before = pair.HoldingsOf(pair.Ann);
        var one = GiftTo(pair, pair.Ben.Id, Blouse, 1);
        var three = GiftTo(pair, pair.Ben.Id, Blouse, 3);

        SendPresentRequest[] wrong =
        [
            GiftTo(pair, stranger.Id, Blouse, 1),
            GiftTo(pair, pair.Ben.Id, Blouse, 5),
            GiftTo(pair, pair.Ben.Id, TestContent.Ticket, 1),
            new(one) { Price = one.Price - 1 },
            new(one) { Message = new string('あ', 101) },
            new(three) { ItemList = { three.ItemList }, Price = three.Price * 2 },
            new(three) { ItemList = { new SendPresentRequest.Types.ItemInfo { Id = Blouse, Cnt = -3 } }, Price = 0 },
            new() { Mycode = one.Mycode },
            new()
            {
                Mycode = one.Mycode,
                ItemList = { nine.Select(id => new SendPresentRequest.Types.ItemInfo { Id = id, Cnt = 1 }) },
                Price = nine.Sum(id => pair.Offer(id, 1).Price),
            },
        ];
        Assert.All(wrong, request => AssertRefused(() => new Present.PresentClient(pair.Ann.Connection).SendPresent(request)));
        Assert.Equal(before, pair.HoldingsOf(pair.Ann));
        Assert.Empty(BoxOf(pair.Ben).ListV2(new()).Giftboxes);
    }

    [Fact]
    public async Task A_campaign_lowers_the_price_until_it_ends()
    {
        await using var pair = await StartAsync();
        var usual = Quote();
        var campaign = pair.Read(pair.Ann, call => call.Calendar.Next("gift-campaign")!);

        await PassToAsync(campaign.Start);
        Assert.Equal(DiscountIcon.Campaign, Quote().DiscountIcon);
        Assert.InRange(Quote().Price, 1, usual.Price - 1);
        var cheap = GiftTo(pair, pair.Ben.Id, Blouse, 1);

        await PassToAsync(campaign.End);
        Assert.Equal(usual, Quote());
        AssertRefused(() => new Present.PresentClient(pair.Ann.Connection).SendPresent(cheap));

        PriceInfo Quote() => pair.Read(pair.Ann, call => GiftPrices.Of(call, new() { ItemId = Blouse, Quantity = 1 }));

        Task PassToAsync(long time) => pair.PassAsync(TimeSpan.FromMilliseconds(time - pair.Read(pair.Ann, call => call.Now)));
    }

    [Fact]
    public async Task An_expired_gift_is_refused_with_its_reason_and_leaves_the_list()
    {
        await using var pair = await StartAsync();
        pair.Act(pair.Ann, call => GiftBox.Put(call, call.Me, [new Reward { ItemId = Hat, Qty = 1 }], "", "", until: call.Now + Time.Hour));
        var key = BoxOf(pair.Ann).ListV2(new()).Giftboxes.Single().Key;
        await pair.PassAsync(TimeSpan.FromHours(1));

        var refusal = Assert.Throws<RpcException>(() => BoxOf(pair.Ann).OpenV2(new() { Key = key }));
        Assert.Contains("期限", JsonDocument.Parse(refusal.Status.Detail).RootElement.GetProperty("message").GetString());
        Assert.Equal(0, BoxOf(pair.Ann).OpenAll(new() { KeyList = { key } }).OpenedGiftCount);
        Assert.Empty(BoxOf(pair.Ann).ListV2(new()).Giftboxes);
        Assert.Equal(0, pair.HoldingsOf(pair.Ann).Hats);
    }

    [Fact]
    public async Task A_neighbour_thanks_once_a_day_and_proposes_after_the_first_gift()
    {
        await using var pair = await StartAsync();
        var friend = pair.Read(pair.Ann, call => Neighbours.Named(call, "hachi"));
        pair.Act(pair.Ann, call => Friendships.Set(call, friend, FriendStatus.Friend));
        for (var i = 0; i < 2; i++) new Present.PresentClient(pair.Ann.Connection).SendPresent(GiftTo(pair, friend, Blouse, 1));
        await pair.PassAsync(TimeSpan.FromMinutes(1));

        var thanks = Assert.Single(BoxOf(pair.Ann).ListV2(new()).Giftboxes);
        Assert.Contains(thanks.Text, pair.Read(pair.Ann, call => Neighbours.CharacterOf(call, friend)!.Voice.Thanks));
        Assert.Equal(GiftboxExchangeStatus.Received, Assert.Single(ExchangesOf(pair.Ann).List(new()).List).Status);
    }

    [Fact]
    public async Task A_neighbour_thanks_a_good_friend_in_other_words_each_time()
    {
        await using var pair = await StartAsync();
        var friend = pair.Read(pair.Ann, call => Neighbours.Named(call, "hachi"));
        pair.Act(pair.Ann, call => Friendships.Set(call, friend, FriendStatus.Friend));
        for (var i = 0; i < 4; i++)
        {
            new Present.PresentClient(pair.Ann.Connection).SendPresent(GiftTo(pair, friend, Blouse, 1));
            await pair.PassAsync(TimeSpan.FromDays(1));
        }

        var thanks = BoxOf(pair.Ann).ListV2(new()).Giftboxes.Select(gift => gift.Text).ToList();
        Assert.Equal(4, thanks.Count);
        Assert.Distinct(thanks);
    }

    [Fact]
    public async Task A_neighbour_who_gets_what_they_wish_for_wishes_for_something_else()
    {
        await using var pair = await StartAsync();
        var friend = pair.Read(pair.Ann, call => Neighbours.Named(call, "hachi"));
        var before = WishesOfFriend();
        pair.Act(pair.Ann, call =>
        {
            Friendships.Set(call, friend, FriendStatus.Friend);
            call.Give(call.Me, [new Reward { ItemId = before[0], Qty = 2 }], Source.Other);
        });
        new Present.PresentClient(pair.Ann.Connection).SendPresent(GiftTo(pair, friend, before[0], 1));
        await pair.PassAsync(TimeSpan.FromMinutes(1));

        var after = WishesOfFriend();
        Assert.Equal(before[1..], after[..^1]);
        Assert.DoesNotContain(after[^1], before);

        List<string> WishesOfFriend() =>
            pair.Read(pair.Ann, call => call.Get<ItemMarks>(friend).Wishes.Select(wish => wish.ItemId).ToList());
    }

    [Fact]
    public async Task A_kind_friend_gives_unasked_within_a_few_days()
    {
        await using var pair = await StartAsync();
        var friend = pair.Read(pair.Ann, call => Neighbours.Named(call, "hachi"));
        pair.Act(pair.Ann, call =>
        {
            Friendships.Set(call, friend, FriendStatus.Friend);
            call.Later(call.Now, new GiftDay());
        });

        for (var day = 0; day < 5; day++) await pair.PassAsync(TimeSpan.FromDays(1));

        var words = pair.Read(pair.Ann, call => Neighbours.CharacterOf(call, friend)!.Voice.Gifts);
        Assert.InRange(BoxOf(pair.Ann).ListV2(new()).Giftboxes.Count(gift => words.Contains(gift.Text)), 1, 2);
    }

    [Fact]
    public async Task A_friend_gives_what_the_player_wishes_for_but_not_again()
    {
        await using var pair = await StartAsync();
        var friend = pair.Read(pair.Ann, call => Neighbours.Named(call, "hachi"));
        var wish = pair.Read(pair.Ann, call => call.All<OwnedItem>(friend).First(item =>
            item.Stock > 1 && call.Item(item.Id) is { IsPresent: true, Rarity: ItemRarity.Normal, Category: ItemCategory.Fashion }).Id);
        pair.Act(pair.Ann, call =>
        {
            Friendships.Set(call, friend, FriendStatus.Friend);
            ItemMarks.Add(call.Edit<ItemMarks>(call.Me).Wishes, wish, call.Now);
        });

        Assert.Equal(1, WishesAmongGifts(2));
        Assert.Equal(0, WishesAmongGifts(1));

        int WishesAmongGifts(int count)
        {
            for (var i = 0; i < count; i++) pair.Act(pair.Ann, call => call.Later(call.Now, new SurpriseGift { Player = call.Me }, friend));
            return OpenAll(pair.Ann).ItemList.Count(item => item.ItemId == wish);
        }
    }

    [Fact]
    public async Task Every_neighbour_of_a_crowd_can_give_and_propose()
    {
        await using var test = await TestWorld.StartAsync(options => TestWorld.Built(options) with { Population = Population.Crowd });
        var player = await test.JoinAsync();
        var friends = test.Server.World.Act(player.Id, call =>
        {
            Neighbours.Befriend(call, 150);
            var all = Friendships.All(call).Select(side => side.Other).ToList();
            foreach (var friend in all)
            {
                call.Later(call.Now, new SurpriseGift { Player = call.Me }, friend);
                call.Later(call.Now, new ExchangeProposal { Player = call.Me }, friend);
            }
            return all.Count;
        });

        Assert.True(friends > 100);
        Assert.Equal(friends, BoxOf(player).ListV2(new()).Giftboxes.Count(gift => gift.Text != ""));
        Assert.Equal(friends, ExchangesOf(player).List(new()).List.Count);
        // Nobody gives or wishes for what stores have only announced.
        test.Server.World.Act(player.Id, call => Assert.All(
            GiftBox.Waiting(call).Select(gift => gift.ItemId)
                .Concat(Neighbours.All(call).SelectMany(one => call.Get<ItemMarks>(one.Owner).Wishes).Select(wish => wish.ItemId)),
            id => Assert.True(call.Item(id).StartAt <= call.Now)));
    }

    static SendPresentRequest GiftTo(Pair pair, long to, string itemId, int count) => new()
    {
        Mycode = pair.CodeOf(to),
        ItemList = { new SendPresentRequest.Types.ItemInfo { Id = itemId, Cnt = count } },
        Price = pair.Offer(itemId, count).Price,
        Message = "どうぞ",
    };
}
