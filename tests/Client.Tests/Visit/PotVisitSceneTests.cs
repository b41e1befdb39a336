/*
 * Plays visits to another player's room in the running game. Fetch gets a home from the server, a
 * test may alter that reply, and Enter opens the visit scene with it and waits until the room
 * stands. What is shown is then looked up below Scene, which starts from the main camera and so
 * follows the scene currently open.
 */
namespace Client.Tests.Visit;

using Client.Tests.Framework;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Visit;

public sealed class PotVisitSceneTests
{
    [Fact]
    public async Task A_room_whose_tree_is_missing_can_be_seen_and_left()
    {
        using var game = await Play.InRoomAsync();
        var home = Fetch(game);
        // Takes out the item that TreeInfo still names, so the reply speaks of a tree that isn't
        // in the room.
        home.PotItems.Remove(home.PotItems.Single(item => item.ItemId == home.TreeInfo.ItemId));

        Enter(game, home);
        Assert.Empty(Scene.Below<TreeObject>());
        game.Phone.Tap(new System.Numerics.Vector2(375, 850));
        game.Phone.Run(0.5);
        game.Phone.Tap("かえる");

        Assert.True(game.Phone.Until(() => game.App.SceneHandler.CurrentScene == SceneType.Pot, seconds: 20));
    }

    [Fact]
    public async Task An_open_stall_shows_one_balloon_over_the_hosts()
    {
        using var game = await Play.InRoomAsync();
        var home = Fetch(game);
        home.FleaMarketStatus = FleaMarketStatus.FleaMarketOpen;

        Enter(game, home);
        game.Phone.Run(20);

        // Overheads without a running balloon may exist as well; only one may have its balloon
        // running.
        var shown = Assert.Single(Scene.Below<PelorinOverhead>(), overhead => overhead.BalloonObjectTransform.Running);
        Assert.Equal(PelorinOverheadType.FleaMarket, shown.CurrentOverheadType);
    }

    [Fact]
    public async Task A_cached_room_stands_within_half_a_second_of_frames()
    {
        using var game = await Play.InRoomAsync();
        var first = Fetch(game);
        Enter(game, first);
        // Another reply is entered in between, so the measured visit returns to the first room
        // instead of staying in it.
        Enter(game, Fetch(game));
        var (isCovered, frames) = (false, 0);
        using var watching = ((SceneHandler)game.App.SceneHandler).LoadingObservable.Subscribe(loading => isCovered = loading);
        // Counts only frames under the loading cover. At 60 frames a second the 30 allowed are
        // half a second, and the minimum of 1 proves that the cover was seen.
        game.Phone.Stepped += () => frames += isCovered ? 1 : 0;

        Enter(game, first);

        Assert.InRange(frames, 1, 30);
    }

    static VisitorHomeReply Fetch(Play game) =>
        game.Phone.Result(game.App.Network.CallAsync(to => new Visitor.VisitorClient(to).GetVisitorHomeAsync(new())));

    static void Enter(Play game, VisitorHomeReply home)
    {
        game.App.SceneHandler.LoadScene(SceneType.PotVisit, (PotVisitScene.VisitArgument, home));
        // Lets loading begin first; when one visit follows another, the footer of the old one
        // could otherwise end the wait at once.
        game.Phone.Run(0.1);
        game.Phone.Until(() => game.App.LayerHandler.Find<PotVisitFooter>() != null && !game.App.LayerHandler.ExistsCurtain(), seconds: 20);
        game.Phone.Run(1);
    }

    static Node Scene => Camera.Main!.Node.Above<PotVisitScene>()!.Node;
}
