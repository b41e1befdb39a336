/*
 * Checks which push messages reach a player's device, with Ben acting on the world and Ann
 * listening over HTTP. A table holds a deed for each push type that another player can cause, and
 * one test does each deed with its switch off and then on. The other tests cover quiet hours,
 * whose device hears what, and the device registry by itself. A device must first enter to get a
 * token and then have it registered with an account; after that, each hearing fetches what has
 * come in since.
 */
namespace Varnel.Ostrel.Server.Tests.Daily;

using System.Net;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Platform;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.Gifts;
using Varnel.Ostrel.Server.Market;
using Varnel.Ostrel.Server.Notes;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Tests.Gifts;
using Varnel.Ostrel.Server.World;

/// <summary>Ann listens to what Ben does.</summary>
public sealed class PushTests
{
    /// <summary>The first isn't about an event; of the others the game reminds its player by itself.</summary>
    static readonly PushType[] notSent = [PushType.BlockTime, PushType.Care, PushType.FruitSharing, PushType.SpecialShopOpening];

    /// <summary>Each begins as Ben, and may be done again and again.</summary>
    static readonly Dictionary<PushType, Action<Call, long>> deeds = new()
    {
        [PushType.ExpiringGachaTicket] = (ben, ann) => ben.Give(ann, [new Reward { ItemId = TestContent.Ticket, Qty = 2 }], Source.Other),
        [PushType.FriendRequestAccepted] = (ben, ann) =>
        {
            // The state is set by hand first, so that the deed works on its second run too, when
            // the two are already friends.
            Friendships.Set(ben, ann, FriendStatus.Accepting);
            FriendRequests.Accept(ben, ann);
        },
        [PushType.FriendRequestReceived] = (ben, ann) =>
        {
            Friendships.Set(ben, ann, FriendStatus.NoneFriend);
            FriendRequests.Send(ben, ann);
            // Leaves them friends, so that later deeds don't start from an open request.
            Friendships.Set(ben, ann, FriendStatus.Friend);
        },
        [PushType.MyNoteComment] = (ben, ann) => Comment(ben, ann, writer: ann, mentioned: 0),
        [PushType.MyNoteCommentSelfMention] = (ben, ann) => Comment(ben, ann, writer: ann, mentioned: ann),
        [PushType.MyNoteCommentOtherMention] = (ben, ann) => Comment(ben, ann, writer: ann, mentioned: Neighbours.Named(ben, "kon")),
        [PushType.ClippedNoteComment] = (ben, ann) => Comment(ben, ann, writer: ben.Me, mentioned: 0),
        [PushType.ClippedNoteCommentSelfMention] = (ben, ann) => Comment(ben, ann, writer: ben.Me, mentioned: ann),
        [PushType.ClippedNoteCommentOtherMention] = (ben, ann) => Comment(ben, ann, writer: ben.Me, mentioned: Neighbours.Named(ben, "kon")),
        [PushType.MyCommentReaction] = (ben, ann) =>
            Comments.Stamp(ben, Comments.Write(ben.As(ann), PageOf(ben, ben.Me), "はい", [], mentioned: 0), ReactionType.Star),
        [PushType.PresentReceived] = (ben, ann) => Giving.Send(ben, ann, Hat(ben), "どうぞ"),
        [PushType.PresentExchangePropose] = (ben, ann) => Exchanges.Propose(ben, ann, Hat(ben)),
        [PushType.PresentExchangeAccept] = (ben, ann) =>
            Exchanges.Accept(ben, Exchanges.Propose(ben.As(ann), ben.Me, Hat(ben)).Id, Hat(ben)),
        [PushType.PresentExchangeExecute] = (ben, ann) =>
        {
            // Ann could hear of the proposal as well, as it is a deed of its own. Only because its
            // switch is off does the count stay at 1.
            var id = Exchanges.Propose(ben, ann, Hat(ben)).Id;
            Exchanges.Accept(ben.As(ann), id, Hat(ben));
            Exchanges.Execute(ben, id);
        },
        [PushType.PresentExchangeReject] = (ben, ann) => Exchanges.Reject(ben, Exchanges.Propose(ben.As(ann), ben.Me, Hat(ben)).Id),
        [PushType.FruitHarvestReady] = (ben, ann) =>
        {
            ben.Grow(exp: 0, refill: true);
            // Ann's tree is put one watering short of its fruit and its waterers are forgotten, so
            // Ben's single watering completes it on each run.
            var tree = ben.Edit<TreeState>(ann);
            (tree.FruitUntil, tree.Water) = (0, ben.Rules.Of<TreeRules>().Waterings - 1);
            tree.Waterers.Clear();
            Trees.Water(ben, ann, ActionFrom.RandomVisit);
        },
        [PushType.EventFleaMarket] = (ben, ann) =>
        {
            // Ann lists one hat and Ben buys it at the price she set, so a run leaves nothing
            // unsold for the next one to pick up.
            var keeper = ben.As(ann);
            keeper.Edit<Stall>(ann).IsSetUp = true;
            Selling.List(keeper, Pair.Hat, 100);
            Buying.Buy(ben, ann, keeper.Get<Stall>(ann).Unsold().First().Id, shownPrice: 100);
        },
    };

    [Fact]
    public async Task Each_switch_alone_decides_whether_a_player_hears_of_its_deed()
    {
        // A new PushType fails here until it gets a deed or a place in notSent.
        Assert.Equal(Enum.GetValues<PushType>().Except(notSent).Order(), deeds.Keys.Order());
        await using var pair = await StartAsync();
        using var device = await Device.RegisterAsync(pair.Test, pair.Ann);

        foreach (var (type, deed) in deeds)
        {
            // Without types, Choose switches everything off.
            Choose(pair);
            var unwanted = await DoAsync(deed);
            Choose(pair, type);
            var wanted = await DoAsync(deed);
            // No message may come while all switches are off, and exactly one when only the deed's
            // own is on.
            Assert.True((unwanted.Count, wanted.Count) == (0, 1), $"{type} brought {unwanted.Count} messages, then {wanted.Count}");
        }

        // Does the deed as Ben, then fetches what Ann's device got. The ticket deed is known by
        // comparing it with the table's own delegate; for it the clock moves on 2.9 days before
        // the device listens.
        async Task<IReadOnlyList<PushMessage>> DoAsync(Action<Call, long> deed)
        {
            pair.Act(pair.Ben, call => deed(call, pair.Ann.Id));
            // Tickets are the only ones that tell later.
            if (deed == deeds[PushType.ExpiringGachaTicket]) pair.Test.Time.Now += TimeSpan.FromDays(2.9);
            return await device.HearAsync();
        }
    }

    /// <summary>
    /// The night lasts from 22:00 up to, but not including, 07:00: 06:59 is silent and 07:00 is
    /// not. The rows with zone 1 show that the player's own clock counts: 16:00 there is midnight
    /// in zone 9, and the message still comes.
    /// </summary>
    [Theory]
    [InlineData("02:00", 9, false)]
    [InlineData("06:59", 9, false)]
    [InlineData("07:00", 9, true)]
    [InlineData("21:59", 9, true)]
    [InlineData("22:00", 9, false)]
    [InlineData("16:00", 1, true)]
    [InlineData("23:00", 1, false)]
    public async Task In_the_quiet_hours_of_the_players_own_night_nothing_comes_not_even_later(string time, int zone, bool comes)
    {
        await using var pair = await StartAsync();
        // BlockTime is the switch for the quiet hours themselves, so it has to be on beside that
        // of the deed.
        Choose(pair, PushType.BlockTime, PushType.PresentReceived);
        using var device = await Device.RegisterAsync(pair.Test, pair.Ann);
        pair.Test.Time.Zone = TimeSpan.FromHours(zone);
        pair.Test.Time.Now = new(new DateTime(2026, 4, 2) + TimeSpan.Parse(time, null), pair.Test.Time.Zone);

        pair.Act(pair.Ben, call => deeds[PushType.PresentReceived](call, pair.Ann.Id));
        var atOnce = await device.HearAsync();
        // Nine hours is the length of the night, so any quiet moment is over by now: 22:00 becomes
        // 07:00. A message that was merely held back would show up below.
        pair.Test.Time.Now += TimeSpan.FromHours(9);

        Assert.Equal(comes ? 1 : 0, atOnce.Count);
        Assert.Empty(await device.HearAsync());
    }

    [Fact]
    public async Task Only_the_devices_of_a_player_hear_and_never_of_what_was_before_or_of_whom_they_hide()
    {
        await using var pair = await StartAsync();
        using var anns = await Device.RegisterAsync(pair.Test, pair.Ann);
        using var bens = await Device.RegisterAsync(pair.Test, pair.Ben);
        pair.Act(pair.Ben, call => Giving.Send(call, pair.Ann.Id, Hat(call), "どうぞ"));
        Assert.Empty(await bens.HearAsync());
        var message = Assert.Single(await anns.HearAsync());
        Assert.Contains(pair.Read(pair.Ben, call => call.Describe(call.Me).Nickname), message.Data[PushTerms.Text]);

        // It begins to listen anew, with the same token.
        pair.Act(pair.Ben, call => Giving.Send(call, pair.Ann.Id, Hat(call), "どうぞ"));
        // The present just sent was not fetched yet; entering anew drops it.
        await anns.EnterAsync();
        Assert.Empty(await anns.HearAsync());

        pair.Act(pair.Ann, call => Blocks.Hide(call, pair.Ben.Id));
        pair.Act(pair.Ben, call => Giving.Send(call, pair.Ann.Id, Hat(call), "どうぞ"));
        Assert.Empty(await anns.HearAsync());

        await pair.Test.RestartAsync();
        // The restarted server doesn't know the token and answers 404 instead of an empty list, so
        // a device can tell the two apart.
        Assert.Equal(HttpStatusCode.NotFound, (await Assert.ThrowsAsync<HttpRequestException>(anns.HearAsync)).StatusCode);
    }

    [Fact]
    public async Task Whoever_keeps_asking_to_listen_pushes_out_nobody_who_plays()
    {
        var devices = new Devices();
        var (idle, played) = (devices.Enter(""), devices.Enter(""));
        devices.Register(played, player: 7);

        // These are more newcomers than are kept without a player, so the idle token is pushed
        // out. ReceiveAsync answers null for a token it no longer knows, and a reply, even if
        // empty, for one it does.
        for (var i = 0; i < 200; i++) devices.Enter("");

        Assert.Null(await devices.ReceiveAsync(idle, patience: default, gone: default));
        Assert.NotNull(await devices.ReceiveAsync(played, patience: default, gone: default));
    }

    [Fact]
    public async Task A_device_waits_for_its_next_message_without_holding_up_the_server()
    {
        // The real clock is used here, since the device truly waits.
        var test = await TestWorld.StartAsync(options => options with { Time = TimeProvider.System });
        await using var pair = await StartAsync(test);
        using var device = await Device.RegisterAsync(pair.Test, pair.Ann);

        // Not awaited yet: the present must be sent while the device is already asking.
        var waiting = device.HearAsync();
        pair.Act(pair.Ben, call => Giving.Send(call, pair.Ann.Id, Hat(call), "どうぞ"));
        Assert.Single(await waiting);

        // One that still waits doesn't keep the server from stopping.
        var devices = new Devices();
        // The wait could last an hour, so the test only ends soon if Close answers it, with an
        // empty reply and not null.
        var last = devices.ReceiveAsync(devices.Enter(""), TimeSpan.FromHours(1), CancellationToken.None);
        devices.Close();
        Assert.Empty((await last)!.Messages);
    }

    static async Task<Pair> StartAsync(TestWorld? test = null)
    {
        var pair = await Pair.StartAsync(test);
        foreach (var player in new[] { pair.Ann, pair.Ben })
        {
            pair.Act(player, call =>
            {
                // Both get plenty, because deeds use up hats and money and are done twice.
                call.Edit<Wallet>(call.Me).FreeVozi = 100_000;
                call.Give(call.Me, [new Reward { ItemId = Pair.Hat, Qty = 50 }], Source.Other);
            });
        }
        return pair;
    }

    /// <summary>Ann switches on these, and all others off.</summary>
    static void Choose(Pair pair, params PushType[] on) => pair.Act(pair.Ann, call =>
    {
        var switches = call.Edit<PushSettings>(call.Me).Info.PushTypeMap;
        // Every type is written, so nothing lingers from an earlier choice.
        foreach (var type in Enum.GetValues<PushType>()) switches[type.WireName()] = on.Contains(type);
    });

    static OfferItems Hat(Call call) => GiftPrices.Offer(call, new ItemIdAndQuantity { ItemId = Pair.Hat, Quantity = 1 });

    static NotePage PageOf(Call call, long writer)
    {
        // A new page each time, with the caller and Kon already down as commenters.
        var page = Pages.Add(call.As(writer), call.Now);
        page.Commenters.AddRange([call.Me, Neighbours.Named(call, "kon")]);
        return page;
    }

    /// <summary>Kon, who is a neighbour, may be mentioned too. Ann has clipped the page.</summary>
    static void Comment(Call call, long reader, long writer, long mentioned)
    {
        var page = PageOf(call, writer);
        page.Commenters.Add(reader);
        // This decides the kind of message: on a page of her own Ann is told as its writer, on
        // Ben's as someone who clipped it.
        if (writer != reader) page.ClippedBy.Add(reader);
        Comments.Write(call, page, "こんにちは", [], mentioned);
    }

    /// <summary>The device's side of the push service.</summary>
    sealed class Device(TestWorld test) : IDisposable
    {
        readonly HttpClient http = new();

        /// <summary>
        /// Worked out at each use, as a restart may change the address.
        /// </summary>
        string Address => $"{test.Server.WebAddress}/push";

        public static async Task<Device> RegisterAsync(TestWorld test, TestPlayer player)
        {
            var device = new Device(test);
            var token = await device.EnterAsync();
            // The token comes over HTTP but is tied to the player over gRPC; until then it belongs
            // to nobody.
            await new Account.AccountClient(player.Connection).RegistPushTokenAsync(new() { FcmToken = token });
            return device;
        }

        public async Task<string> EnterAsync()
        {
            using var reply = await http.PostAsync(Address, content: null);
            var token = await reply.Content.ReadAsStringAsync();
            // Later requests carry the token, the next entry included, which is how a device can
            // begin anew under the same one.
            http.DefaultRequestHeaders.Authorization = new("Bearer", token);
            return token;
        }

        /// <summary>
        /// Throws HttpRequestException on an error status, which the restart test relies on.
        /// </summary>
        public async Task<IReadOnlyList<PushMessage>> HearAsync() =>
            PushMessages.Parser.ParseFrom(await http.GetByteArrayAsync(Address)).Messages;

        public void Dispose() => http.Dispose();
    }
}
