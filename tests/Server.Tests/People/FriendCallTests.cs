/*
 * Tests friend lists, yells, requests, likes and blocks against a server world that each test
 * starts for itself. World.Act runs code inside the world on behalf of a player id, to set a scene
 * or to read state, while the generated gRPC clients make calls over the player's own connection.
 * Within an act, call.As takes the other person's side, so one act can play both parties.
 * World.Move lets game time pass. A connection's token grows old with it, so tests that go on
 * using clients over hours or days sign in again first.
 */
namespace Varnel.Ostrel.Server.Tests.People;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Proto.VoziYell;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.Gifts;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;
using static Refusals;

public sealed class FriendCallTests
{
    /// <summary>
    /// Ties the two together in many ways before the block, then looks for the blocker by code, by
    /// exchange id, in lists and by search. The ties matter: without an earlier yell, footprint and
    /// offer, the empty lists at the end would prove nothing.
    /// </summary>
    [Fact]
    public async Task A_blocked_player_reaches_the_blocker_by_no_call()
    {
        await using var test = await TestWorld.StartAsync();
        var player = await test.JoinAsync();
        var (to, world) = (player.Connection, test.Server.World);
        var (blocker, exchange) = world.Act(player.Id, call =>
        {
            // From here on, other acts as the neighbour and call as the player, both in the same
            // act.
            var other = call.As(Neighbours.Named(call, "hachi"));
            call.Edit<Growth>(call.Me).Level = 10;
            Friendships.Set(call, other.Me, FriendStatus.Friend);
            Yells.Send(other, call.Me);
            Footprints.Leave(other, call.Me, TreeActionType.Water);
            // First throws if the neighbour owns nothing that fits, so the scene can't go on
            // without a real offer.
            var spare = other.All<OwnedItem>(other.Me).First(item => item.Stock > 2 && call.Item(item.Id).IsPresent);
            var offer = GiftPrices.Offer(other, new ItemIdAndQuantity { ItemId = spare.Id, Quantity = 1 });
            var proposed = Exchanges.Propose(other, call.Me, offer);
            // Blocking comes last, so that it has to hide what is already there and not just
            // prevent what is new.
            Blocks.Block(other, call.Me);
            return (call.Describe(other.Me), proposed.Id);
        });
        var code = new MycodeRequest { Mycode = blocker.Mycode };

        // Runs the calls one by one and expects the same "player not found" message from each, so
        // that a blocked player can't tell a block from a code that doesn't exist.
        Assert.All(CallsAbout(to, code), call => Assert.Contains("プレイヤーが見つかりませんでした", Refused(call)));
        // The exchange is asked for by its own id and not by a player's code. A remembered id must
        // not open it either, though here no particular message is required.
        Refused(() => new Exchange.ExchangeClient(to).Detail(new() { ExchangeId = exchange }));
        Assert.Empty(new Exchange.ExchangeClient(to).List(new()).List);
        Assert.DoesNotContain(new PeloraNote.PeloraNoteClient(to).GetEveryoneNote(new()).PageInfos, page => page.Mycode == code.Mycode);
        // Search gives back nicknames, so these checks cover the exact code, the exact nickname
        // and the open list of profiles in turn.
        Assert.Empty(Search(to, FriendSearchType.Mycode, code.Mycode));
        Assert.Empty(Search(to, FriendSearchType.Nickname, blocker.Nickname));
        Assert.DoesNotContain(blocker.Nickname, Search(to, FriendSearchType.Profile, ""));
        // The footprint and the yell were left before the block, and both must be gone from what
        // the player has received.
        Assert.Empty(new Visitor.VisitorClient(to).ReturnList(new()).Visitors);
        Assert.Empty(new VoziYell.VoziYellClient(to).GetReceiveVoziList(new()).ReceiveInfoList);
    }

    /// <summary>
    /// Reads 20 friends in pages of 6, which makes 6, 6, 6 and 2. Time moves between the pages, so
    /// an order that was worked out anew for each page could repeat one friend and skip another.
    /// </summary>
    [Theory]
    [InlineData(FriendOrderType.Login)]
    [InlineData(FriendOrderType.Name)]
    [InlineData(FriendOrderType.Tag0Asc)]
    public async Task Pages_hold_each_friend_once_while_the_neighbours_come_and_go(FriendOrderType order)
    {
        await using var test = await TestWorld.StartAsync();
        var player = await JoinWithFriendsAsync(test, 20);
        var codes = new List<string>();

        // The loop ends only when the server answers with a negative NextOffset, which stands for
        // no further page.
        for (var offset = 0; offset >= 0;)
        {
            var request = new FriendListParam { ListParam = new() { Offset = offset, Limit = 6 }, OrderParam = new() { Type = order } };
            var page = new Friend.FriendClient(player.Connection).GetFriendList(request);
            codes.AddRange(page.FriendInfos.Select(friend => friend.UserInfo.Mycode));
            offset = page.NextOffset;
            // Five hours give neighbours time to log in and so to change places. The new sign-in
            // also replaces the connection, so the paging has to carry on across sign-ins.
            test.Server.World.Move(TimeSpan.FromHours(5));
            player = await test.SignInAsync(player.SignIn.Uid);
        }

        // Both checks are needed: the count alone would pass with one friend doubled and another
        // missing, and distinct codes alone would pass with friends left out.
        Assert.Equal(20, codes.Count);
        Assert.Distinct(codes);
    }

    /// <summary>
    /// Twelve friends are two more than the ten yells that can be sent or collected in a day, so
    /// both limits are reached with some to spare.
    /// </summary>
    [Fact]
    public async Task Yells_keep_to_the_limits_of_the_day_and_pay_once()
    {
        await using var test = await TestWorld.StartAsync();
        var player = await JoinWithFriendsAsync(test, 12);
        var yells = new VoziYell.VoziYellClient(player.Connection);
        var friends = yells.GetSendVoziListV2(new()).SendInfoList.Select(row => new MycodeRequest { Mycode = row.User.Mycode }).ToList();
        test.Server.World.Act(player.Id, call =>
        {
            // All twelve friends yell at the player, which leaves twelve yells to collect.
            foreach (var side in Friendships.All(call)) Yells.Send(call.As(side.Other), call.Me);
        });

        yells.SendVozi(friends[0]);
        // A second yell to the same friend is refused, and it must not use up the day's count,
        // since nine more still have to go through.
        Assert.Throws<RpcException>(() => yells.SendVozi(friends[0]));
        // The range takes indexes 1 to 9. With friends[0] that makes ten, so friends[10] is the
        // eleventh and is refused.
        foreach (var friend in friends[1..10]) yells.SendVozi(friend);
        Assert.Throws<RpcException>(() => yells.SendVozi(friends[10]));

        var first = new ReceiveRequest { YellId = yells.GetReceiveVoziList(new()).ReceiveInfoList[0].YellId };
        // One yell pays 5, and collecting the same one again is refused.
        Assert.Equal(5, yells.ReceiveVozi(first).Rewards.Single().Qty);
        Assert.Throws<RpcException>(() => yells.ReceiveVozi(first));
        // One of the day's ten is already collected, so the bulk call takes nine more: 9 × 5 = 45.
        // Two of the twelve remain, and a second bulk call on this day is refused.
        Assert.Equal(45, yells.ReceiveVoziBulk(new()).Rewards.Single().Qty);
        Assert.Throws<RpcException>(() => yells.ReceiveVoziBulk(new()));
        // The badge stays while the two yells wait, even though nothing more can be collected
        // today.
        Assert.True(HasBadge());

        // A new day lifts the limit. The two yells from yesterday are still there and pay 2 × 5 =
        // 10, after which the badge goes.
        test.Server.World.Move(TimeSpan.FromDays(1));
        Assert.Equal(10, test.Server.World.Act(player.Id, call => Yells.Collect(call, Yells.Received(call))).Rewards.Single().Qty);
        Assert.False(HasBadge());

        // Reads the badge from the player's stored notices, so asking for it makes no client call
        // that could change it.
        bool HasBadge() => test.Server.World.Act(player.Id, call => call.Get<Notices>(call.Me).Badges.ContainsKey("vozi_yell_receive"));
    }

    /// <summary>
    /// Yells at ten friends on ten days in a row but starts to collect only on the fifth. Four days
    /// of answers may have gathered by then, and the day's collection must still leave no more than
    /// ten behind.
    /// </summary>
    [Fact]
    public async Task Whoever_yells_at_ten_friends_each_day_can_collect_all_that_comes_back_even_after_days_without()
    {
        await using var test = await TestWorld.StartAsync();
        var player = await JoinWithFriendsAsync(test, 12);
        new Home.HomeClient(player.Connection).GetMyHomeInfo(new());
        for (var day = 0; day < 10; day++)
        {
            // A full day has passed since the last round, so a fresh sign-in is needed before the
            // clients can be used.
            var yells = new VoziYell.VoziYellClient((await test.SignInAsync(player.SignIn.Uid)).Connection);
            foreach (var row in yells.GetSendVoziListV2(new()).SendInfoList.Take(10)) yells.SendVozi(new() { Mycode = row.User.Mycode });
            // Leaves the friends a minute to yell back before anything is collected.
            test.Server.World.Move(TimeSpan.FromMinutes(1));
            if (day >= 4)
            {
                yells.ReceiveVoziBulk(new());
                // Counts only what is not yet received, since collected yells can still be in the
                // list.
                Assert.InRange(yells.GetReceiveVoziList(new()).ReceiveInfoList.Count(yell => !yell.Received), 0, 10);
            }
            test.Server.World.Move(TimeSpan.FromDays(1));
        }
    }

    /// <summary>
    /// Looks at who heads the recommendations on eight days. At least five different people must
    /// have come first, so up to three repeats are allowed.
    /// </summary>
    [Fact]
    public async Task Strangers_are_recommended_in_another_order_each_day_but_not_first_who_accepts_nobody()
    {
        await using var test = await TestWorld.StartAsync(options => options with { Population = Population.Town });
        var player = await JoinWithFriendsAsync(test, 22);
        var first = new HashSet<string>();
        for (var day = 0; day < 8; day++)
        {
            var recommended = Search((await test.SignInAsync(player.SignIn.Uid)).Connection, FriendSearchType.Profile, "");
            // Only the first place is checked: this neighbour may appear further down. Should the
            // list be empty, this check would pass, but the next line would throw.
            Assert.DoesNotContain("ゆきみ", recommended.Take(1));
            first.Add(recommended[0]);
            test.Server.World.Move(TimeSpan.FromDays(1));
        }
        Assert.InRange(first.Count, 5, 8);
    }

    /// <summary>
    /// Follows the "friend" badge through two requests, then through a third that is ended by a
    /// block in place of an answer.
    /// </summary>
    [Fact]
    public async Task The_badge_of_requests_goes_with_the_last_answer_and_with_who_has_asked()
    {
        await using var test = await TestWorld.StartAsync();
        var player = await test.JoinAsync();

        test.Server.World.Act(player.Id, call =>
        {
            var (first, second) = (Neighbours.Named(call, "hachi"), Neighbours.Named(call, "kaeru"));
            FriendRequests.Send(call.As(first), call.Me);
            FriendRequests.Send(call.As(second), call.Me);

            // One request is still open after this, so the badge has to stay. Accepting the second
            // leaves none open and takes it away.
            FriendRequests.Reject(call, first);
            Assert.Contains("friend", call.Get<Notices>(call.Me).Badges.Keys);
            FriendRequests.Accept(call, second);
            Assert.DoesNotContain("friend", call.Get<Notices>(call.Me).Badges.Keys);
            // Sets the scene for the block: the same neighbour now has both a visit and an open
            // request with the player.
            Footprints.Leave(call.As(first), call.Me, TreeActionType.Water);
            FriendRequests.Send(call.As(first), call.Me);
        });

        // Single also checks that the request just accepted and the one rejected earlier are no
        // longer listed. Only the new one is.
        var asking = new Friend.FriendClient(player.Connection).GetAcceptingList(new()).FriendInfos.Single().UserInfo.Mycode;
        new Proto.Block.Block.BlockClient(player.Connection).Block(new() { Mycode = asking });
        var left = test.Server.World.Act(player.Id, call => call.Get<Notices>(call.Me).Badges.Keys);
        // Blocking whoever asked must clear the badges for their request and for their visit, as
        // nothing is left to look at behind either.
        Assert.DoesNotContain("friend", left);
        Assert.DoesNotContain("visitor", left);
    }

    /// <summary>
    /// The neighbour likes back within 20 seconds, and the difference since the last look is told
    /// once.
    /// </summary>
    [Fact]
    public async Task A_like_comes_back_and_is_news_only_once()
    {
        await using var test = await TestWorld.StartAsync();
        var player = await test.JoinAsync();
        var likes = new Reaction.ReactionClient(player.Connection);
        var neighbour = test.Server.World.Act(player.Id, call => call.Describe(Neighbours.Named(call, "hachi")));
        var like = new SendLikeRequest { Mycode = neighbour.Mycode };

        likes.SendLike(like);
        Assert.Throws<RpcException>(() => likes.SendLike(like));
        test.Server.World.Move(TimeSpan.FromSeconds(20));

        // Messages compare by value, so this one check covers all three counts. The call also
        // notes what has been seen, which is why the same call right after it gives a difference
        // of 0.
        Assert.Equal(new() { TotalLikeCount = 1, TodayLikeCount = 1, TotalLikeCountDiff = 1 }, likes.GetReceivedLike(new()));
        Assert.Equal(0, likes.GetReceivedLike(new()).TotalLikeCountDiff);
    }

    /// <summary>
    /// Plays 50 days in which each request is declined. Nobody may ask a second time, and a friend
    /// who was removed at the start may not ask at all.
    /// </summary>
    [Fact]
    public async Task Strangers_go_on_asking_but_whoever_was_declined_or_removed_gives_it_a_rest()
    {
        await using var test = await TestWorld.StartAsync();
        var player = await test.JoinAsync();
        new Home.HomeClient(player.Connection).GetMyHomeInfo(new Empty());
        var removed = test.Server.World.Act(player.Id, call =>
        {
            // The friendship is set and ended directly, so that the neighbour counts as removed
            // and not as a stranger.
            var eager = Neighbours.Named(call, "hinata");
            Friendships.Set(call, eager, FriendStatus.Friend);
            FriendRequests.Unfriend(call, eager);
            return eager;
        });

        var strangers = new List<long>();
        for (var day = 0; day < 50; day++)
        {
            test.Server.World.Move(TimeSpan.FromDays(1));
            test.Server.World.Act(player.Id, call =>
            {
                // ToList takes the names first, because each rejection changes the very list that
                // is being read.
                foreach (var stranger in FriendLists.With(call, FriendStatus.Accepting).ToList())
                {
                    FriendRequests.Reject(call, stranger);
                    strangers.Add(stranger);
                }
            });
        }

        // A repeated id would mean that someone asked again after being declined.
        Assert.Distinct(strangers);
        Assert.DoesNotContain(removed, strangers);
        Assert.Contains(strangers, one => test.Server.World.Act(one, call => Neighbours.CharacterOf(call, one)!.Temper) == Temper.Kind);
        // Guards the other side of the rule: strangers must go on coming, so at least six have to
        // ask within the 50 days.
        Assert.InRange(strangers.Count, 6, int.MaxValue);
    }

    /// <summary>
    /// Finds the neighbour who has been away longest, sends a request and expects them to return in
    /// order to accept it.
    /// </summary>
    [Fact]
    public async Task Some_neighbours_stay_away_until_they_answer_a_player()
    {
        await using var test = await TestWorld.StartAsync(options => options with { Population = Population.Town });
        var player = await test.JoinAsync();
        var (friends, world) = (new Friend.FriendClient(player.Connection), test.Server.World);
        // Takes the oldest login among up to 200 listed profiles.
        var away = friends.GetUserList(new() { SearchType = FriendSearchType.Profile, ListParam = new() { Limit = 200 } })
            .FriendInfos.MinBy(row => row.LoginTime)!;
        // Login times are in milliseconds, so the gap is compared with 31 days in the same unit.
        var askedAt = world.Act(player.Id, call => call.Now);
        Assert.True(askedAt - away.LoginTime > TimeSpan.FromDays(31).TotalMilliseconds);

        friends.Request(new() { Mycode = away.UserInfo.Mycode });
        world.Move(TimeSpan.FromSeconds(20));

        // Single shows that the request was accepted, since the player had no friends before. The
        // login time must be later than the moment of asking, so accepting counts as having been
        // there.
        Assert.True(friends.GetFriendList(new()).FriendInfos.Single().LoginTime > askedAt);
    }

    /// <summary>All that take a player's code, but for blocking and reporting, which show nothing of them.</summary>
    static Action[] CallsAbout(CallInvoker to, MycodeRequest code) =>
    [
        () => new Profile.ProfileClient(to).GetInfo(code),
        () => new Friend.FriendClient(to).Request(code),
        () => new Friend.FriendClient(to).RequestCancel(code),
        () => new Friend.FriendClient(to).Accept(code),
        () => new Friend.FriendClient(to).AcceptReject(code),
        () => new Friend.FriendClient(to).Delete(code),
        () => new Tag.TagClient(to).Attach(new() { TagAttachList = { new TagAttach { MycodeList = { code.Mycode } } } }),
        () => new Proto.Block.Block.BlockClient(to).Block(code),
        () => new Proto.Block.Block.BlockClient(to).Unblock(code),
        () => new VoziYell.VoziYellClient(to).SendVozi(code),
        () => new Reaction.ReactionClient(to).SendLike(new() { Mycode = code.Mycode }),
        () => new EquipList.EquipListClient(to).List(new() { Mycode = code.Mycode }),
        () => new WishList.WishListClient(to).WishAndDoubleList(new() { Mycode = code.Mycode }),
        () => new UserItemEntity.UserItemEntityClient(to).OtherUserItemList(new() { MycodeRequest = code }),
        () => new Visitor.VisitorClient(to).GetVisitorHome(new() { Mycode = code.Mycode }),
        () => new Visitor.VisitorClient(to).GetFriendVisitorHomeV2(new() { Mycode = code.Mycode }),
        () => new Visitor.VisitorClient(to).GetReturnVisitorHome(new() { Mycode = code.Mycode }),
        () => new Tree.TreeClient(to).WaterV3(new() { Mycode = code }),
        () => new Tree.TreeClient(to).HarvestV3(new() { Mycode = code }),
        () => new Present.PresentClient(to).CanPresent(code),
        () => new Present.PresentClient(to).SendPresent(new() { Mycode = code.Mycode }),
        () => new Exchange.ExchangeClient(to).Propose(new() { Mycode = code.Mycode }),
        () => new Exchange.ExchangeClient(to).LatestPropose(code),
        () => new Invite.InviteClient(to).CheckPossibleToSendInvite(code),
        () => new Invite.InviteClient(to).SendInviteBonus(code),
        () => new Invite.InviteClient(to).RespondInvitation(new() { Mycode = code, IsAccepted = true }),
        () => new PeloraNote.PeloraNoteClient(to).GetNote(new() { MycodeRequest = code }),
        () => new PeloraNote.PeloraNoteClient(to).GetNoteWithPartner(new() { MycodeRequest = code }),
        () => new EventFleaMarket.EventFleaMarketClient(to).GetStoreDetail(code),
        () => new EventFleaMarket.EventFleaMarketClient(to).GetRandomFriendStoreDetail(new() { Mycode = code.Mycode }),
        () => new EventFleaMarket.EventFleaMarketClient(to).PurchaseItem(new() { Mycode = code.Mycode }),
        () => new EventFleaMarket.EventFleaMarketClient(to).AddToFavorites(code),
        () => new Proto.Memories.Album.AlbumClient(to).GetList(
            new() { TabType = MemoriesTabType.MemoriesTabTarget, MycodeRequest = code }),
    ];

    /// <summary>
    /// Joins a player and befriends the given number of neighbours inside the world, without
    /// requests or waiting.
    /// </summary>
    static async Task<TestPlayer> JoinWithFriendsAsync(TestWorld test, int count)
    {
        var player = await test.JoinAsync();
        test.Server.World.Act(player.Id, call => Neighbours.Befriend(call, count));
        return player;
    }

    /// <summary>
    /// Gives nicknames in the order in which the server lists them. The test of recommendations
    /// relies on that order for its first place.
    /// </summary>
    static List<string> Search(CallInvoker to, FriendSearchType type, string text) =>
    [
        .. new Friend.FriendClient(to).GetUserList(new() { SearchType = type, SearchText = text })
            .FriendInfos.Select(row => row.UserInfo.Nickname),
    ];
}
