/*
 * Sets up a test world with two joined players and gives other tests short ways to act in it. Some
 * helpers go through a player's gRPC connection, as a client would, while Read and Act run a
 * delegate directly in the server's world under a player's id. StartAsync has to build the pair,
 * since the constructor makes neither the friendship nor the goods. PassAsync replaces Ann and
 * Ben, so a test must read them from the pair again afterwards.
 */
namespace Varnel.Ostrel.Server.Tests.Gifts;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Gifts;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Two real players who are friends. Ann has five blouses to give from, Ben five hats.</summary>
sealed class Pair(TestWorld test, TestPlayer ann, TestPlayer ben) : IAsyncDisposable
{
    public const string Blouse = "2001-1-031-F", Hat = "2001-1-081-F";

    public TestWorld Test => test;
    public TestPlayer Ann { get; private set; } = ann;
    public TestPlayer Ben { get; private set; } = ben;

    /// <param name="test">A new one, if none is given.</param>
    public static async Task<Pair> StartAsync(TestWorld? test = null)
    {
        test ??= await TestWorld.StartAsync();
        var pair = new Pair(test, await test.JoinAsync(), await test.JoinAsync());
        pair.Act(pair.Ann, call =>
        {
            Friendships.Set(call, pair.Ben.Id, FriendStatus.Friend);
            call.Give(call.Me, [new Reward { ItemId = Blouse, Qty = 5 }], Source.Other);
            call.Give(pair.Ben.Id, [new Reward { ItemId = Hat, Qty = 5 }], Source.Other);
        });
        return pair;
    }

    /// <summary>
    /// Assert.Throws accepts nothing but an RpcException, so a call that succeeds fails the test
    /// just as a different status code does.
    /// </summary>
    public static void AssertRefused(Action call) =>
        Assert.Equal(StatusCode.FailedPrecondition, Assert.Throws<RpcException>(call).StatusCode);

    public static Exchange.ExchangeClient ExchangesOf(TestPlayer player) => new(player.Connection);

    public static Giftbox.GiftboxClient BoxOf(TestPlayer player) => new(player.Connection);

    /// <summary>
    /// Gifts are opened by key, so one call lists the box and a second one opens what was listed.
    /// </summary>
    public static GiftboxOpenAllReply OpenAll(TestPlayer player) =>
        BoxOf(player).OpenAll(new() { KeyList = { BoxOf(player).ListV2(new()).Giftboxes.Select(gift => gift.Key) } });

    public T Read<T>(TestPlayer player, Func<Call, T> read) => test.Server.World.Act(player.Id, read);

    public void Act(TestPlayer player, Action<Call> act) => test.Server.World.Act(player.Id, act);

    public string CodeOf(long player) => Read(Ann, call => call.Describe(player).Mycode);

    public OfferItems Offer(string itemId, int count) =>
        Read(Ann, call => GiftPrices.Offer(call, new ItemIdAndQuantity { ItemId = itemId, Quantity = count }));

    /// <summary>Ann offers two blouses.</summary>
    public ExchangeActionRequest Propose(long to) =>
        new() { ExchangeId = ExchangesOf(Ann).Propose(new() { Mycode = CodeOf(to), OfferItems = Offer(Blouse, 2) }).ExchangeId };

    public Holdings HoldingsOf(TestPlayer player) => Read(player, call => new Holdings(
        call.Get<OwnedItem>(call.Me, Blouse).Stock, call.Get<OwnedItem>(call.Me, Hat).Stock, call.Get<Wallet>(call.Me).Vozi));

    /// <summary>Moves the clock, and signs both in anew.</summary>
    public async Task PassAsync(TimeSpan span, bool restart = false)
    {
        // The uids are read while the old sign-ins are still at hand; they are what finds the same
        // accounts again, even after a restart.
        var uids = new[] { Ann, Ben }.Select(player => Read(player, call => call.Get<AccountState>(call.Me).Uid)).ToList();
        test.Time.Now += span;
        if (restart) await test.RestartAsync();
        Ann = await test.SignInAsync(uids[0]);
        Ben = await test.SignInAsync(uids[1]);
    }

    /// <summary>
    /// This ends the world even if the caller passed it to StartAsync.
    /// </summary>
    public ValueTask DisposeAsync() => test.DisposeAsync();

    /// <summary>
    /// Being a record, it compares by value: a test checks all three amounts at once and names only
    /// the changed ones with a "with" expression.
    /// </summary>
    public sealed record Holdings(int Blouses, int Hats, long Vozi);
}
