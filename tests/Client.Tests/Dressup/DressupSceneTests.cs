/*
 * Plays the dress-up scene in a running game and compares four things that must agree: the
 * avatar's working coordinate, the items attached to its figure, the marks on the cells and the
 * undo history. A test opens its own game and usually enters the scene through TryOn, which offers
 * the goods to be tapped. Tap goes through the screen and then lets the game run on, while a
 * direct OnSelect on a cell leaves no such pause, which is how the loading cases are reached.
 * CellOf and ShownItems read back what the screen and the figure show.
 */
namespace Client.Tests.Dressup;

using System.Numerics;
using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

/// <summary>What a script can't see: whether figure, working outfit, marks and history agree.</summary>
public sealed class DressupSceneTests
{
    const string Dress = "2001-1-051-F", Hair = "2001-1-010-F", Hat = "2001-1-081-F", Fork = "2001-1-083-F", Eyes = "2001-1-021-F";
    const string Blouse = "2001-1-031-F", Skirt = "2001-1-041-F", Perfume = "1033-1-015-CP";

    /// <summary>
    /// The pool of the random taps. The perfume is offered by TryOn too but left out here, so the
    /// random run changes only these pieces.
    /// </summary>
    static readonly string[] Offered = [Dress, Hair, Hat, Fork, Eyes, Blouse, Skirt];

    [Fact]
    public async Task After_hasty_taps_figure_marks_and_history_agree()
    {
        using var game = await Play.InRoomAsync();
        var avatar = TryOn(game).Avorins[1];
        // The test's own history, starting with the outfit on entry. It holds clones, so that a
        // later change of the live coordinate can't alter what was recorded.
        List<Coordinate> outfits = [avatar.Coordinate.Clone()];

        // Past the lock of the buttons, and so also while items load.
        var random = new Random(3);
        // The fixed seed gives the same 20 picks and the same pauses of 0 to 3 frames from run to
        // run, so a failure can be repeated.
        for (var i = 0; i < 20; i++)
        {
            CellOf(Offered[random.Next(Offered.Length)]).Below<DressupItemCell>()[0].OnSelect();
            Watch(frames: random.Next(4));
        }
        // Gives items still loading time to arrive, and records the changes they bring, before
        // anything is compared.
        Watch(frames: 60);

        Assert.Equal(AvorinCreator.GetEquipItemIds(avatar.Coordinate).Order(), ShownItems(avatar));
        // Hair is left out because a tap on it puts on a different id (010 tapped, 012 worn, as in
        // the cached-bundle test), so its cell can't be compared by its own id.
        foreach (var id in Offered.Except([Hair])) Assert.Equal(avatar.Wearing.IsEquipped(id), CellOf(id).Search("firstFrame")!.Active);

        // The outfit on entry is no step, so 8 recorded outfits mean 7 undos, unless the limit is
        // lower.
        Assert.Equal(Math.Min(outfits.Count - 1, DressupAvorin.kMaxUndoCount), avatar.UndoCountNotice.CurrentValue);
        // The last entry is the present outfit and is dropped; the rest are walked from newest to
        // oldest. After A, B, C the undos must show B and then A, and the walk stops at the undo
        // limit.
        foreach (var earlier in outfits.SkipLast(1).Reverse().Take(DressupAvorin.kMaxUndoCount))
        {
            Tap(game, "undoButton");
            Assert.Equal(earlier, avatar.Coordinate);
            Assert.Equal(AvorinCreator.GetEquipItemIds(earlier).Order(), ShownItems(avatar));
        }

        // Looks once before the first step, to catch a change made by the tap itself, and then
        // after each step, so that changes in two successive frames aren't recorded as one.
        // Watch(0) only looks.
        void Watch(int frames)
        {
            for (var frame = 0; frame <= frames; frame++)
            {
                if (frame > 0) game.Phone.Step();
                // Compares with the newest entry only, so putting on an earlier outfit again
                // counts as a new step.
                if (!avatar.Coordinate.Equals(outfits[^1])) outfits.Add(avatar.Coordinate.Clone());
            }
        }
    }

    /// <summary>
    /// The second case covers a tapped id that differs from the id that ends up being worn.
    /// </summary>
    [Theory]
    [InlineData(Dress, "2001-1-051-F")]
    [InlineData(Hair, "2001-1-012-F")]
    public async Task A_tapped_item_of_a_cached_bundle_is_worn_within_a_few_frames(string tapped, string worn)
    {
        using var game = await Play.InRoomAsync();
        var scene = TryOn(game);
        Tap(game, Hat);  // brings the bundle onto the disk

        CellOf(tapped).Below<DressupItemCell>()[0].OnSelect();
        var frames = 0;
        // Counts the steps until the item is worn. If it never is, the loop ends at 60, which
        // fails the range below.
        for (; frames < 60 && !scene.Avorins[1].IsEquip(worn); frames++) game.Phone.Step();

        // A tenth of a second.
        Assert.InRange(frames, 0, 6);
    }

    [Fact]
    public async Task What_is_held_hides_near_the_face_and_stays_hidden_with_an_avatar_outside_the_zoom()
    {
        using var game = await Play.InRoomAsync();
        var figure = TryOn(game).Avorins[1].Entity;
        Tap(game, Fork);
        var footer = game.App.LayerHandler.Find<DressupMainCategoryFooter>()!;

        Show(MainCategory.FACE);
        Assert.True(figure.FindItem(Fork)!.Pushed);
        Show(MainCategory.CLOTHES);
        Assert.False(figure.FindItem(Fork)!.Pushed);

        // The figure under test is still that of avatar 1 after the swap. Its item has to hide for
        // the hair tab all the same, and to come back on leaving the zoom although no other tab
        // has been chosen.
        Tap(game, "zoomButton");
        Tap(game, "swapButton");
        Show(MainCategory.HAIR);
        Assert.True(figure.FindItem(Fork)!.Pushed);
        Tap(game, "zoomButton");
        Assert.False(figure.FindItem(Fork)!.Pushed);

        // Selects the tab on the footer directly and lets the game run, because the item is
        // checked right after the call.
        void Show(MainCategory tab)
        {
            footer.UpdateSelect(tab);
            game.Phone.Run(1);
        }
    }

    [Fact]
    public async Task The_zoom_looks_up_at_a_tall_hat_but_not_among_the_clothes_nor_once_the_player_has_moved_it()
    {
        using var game = await Play.InRoomAsync();
        var camera = TryOn(game).Node.Below<Camera>()[0].Node;
        Tap(game, "zoomButton");
        // The zoomed position before the hat is put on, against which the later ones are measured.
        var usual = camera.Position;

        Tap(game, Hat);
        Assert.InRange(camera.Position.Y - usual.Y, 0.5, 1);
        // The hat is still worn here, so it is the tab alone that must bring the camera back to
        // exactly the usual place.
        Tap(game, "CLOTHES");
        Assert.Equal(usual, camera.Position);

        game.Phone.Drag(new(300, 700), new(300, 600));
        var moved = camera.Position;
        Tap(game, "ALL");
        // Shows that the drag had an effect; otherwise the next check would say nothing about a
        // position chosen by the player.
        Assert.NotEqual(usual, moved);
        Assert.Equal(moved, camera.Position);
    }

    [Fact]
    public async Task A_towering_hat_and_wide_wings_stay_in_the_picture_and_cover_no_goods()
    {
        const string TallHat = "2003-1-081-F", Wings = "3111-1-084-F";
        using var game = await Play.InRoomAsync();
        var scene = TryOn(game, TallHat, Wings);
        Tap(game, TallHat);
        Tap(game, Wings);

        var space = (Box)game.App.LayerHandler.Find<DressupMainLayer>()!.Node.Search("figureSpace")!;
        var camera = scene.Node.Below<Camera>()[0];
        foreach (var figure in scene.Avorins.Values.Select(avatar => avatar.Entity.WorldBounds))
        {
            // Projects two opposite corners of the figure's bounds, worn items included, to the
            // screen, where they can be held against the size of figureSpace.
            Vector2 min = camera.ToScreen(new(figure.Min, 0)), max = camera.ToScreen(new(figure.Max, 0));
            // The left edge may not go below 0, the right edge not beyond the width of the space
            // and the upper one not beyond its height.
            Assert.InRange(min.X, 0, max.X);
            Assert.InRange(max.X, min.X, space.Rect.Width);
            Assert.InRange(max.Y, min.Y, space.Rect.Height);
        }
    }

    [Fact]
    public async Task A_whole_drag_of_a_slider_is_one_undo_step_and_so_is_each_button()
    {
        using var game = await Play.InRoomAsync();
        var avatar = TryOn(game).Avorins[1];
        var before = avatar.Coordinate.Clone();
        foreach (var tab in new[] { MainCategory.BODYSCALE, MainCategory.FACE })
        {
            game.App.LayerHandler.Find<DressupMainCategoryFooter>()!.UpdateSelect(tab);
            game.Phone.Run(1);
            // Several controls can be in sight; the one with the greatest Y is taken, so the
            // choice doesn't hang on the order in which Sight lists them.
            var bar = (Box)Sight.Of("controls").Select(seen => seen.Node).MaxBy(node => node.WorldPosition.Y)!.Find("bar")!;
            // The start and the end are the middles of two opposite edges, so a drag runs along
            // the whole bar.
            var from = (bar.Corner(0) + bar.Corner(1)).Flat() / 2;
            var to = (bar.Corner(2) + bar.Corner(3)).Flat() / 2;
            game.Phone.Drag(from, to);
            game.Phone.Drag(to, from);
        }
        Tap(game, "upButton");
        Tap(game, "upButton");

        Assert.Equal(-1, avatar.GetBodyScale());
        // Two drags on each of two tabs make 4 steps and the two button taps 2 more. A step for
        // each value passed during a drag would give a larger count.
        Assert.Equal(6, avatar.UndoCountNotice.CurrentValue);
        for (var i = 0; i < 6; i++) Tap(game, "undoButton");
        Assert.Equal(before, avatar.Coordinate);
    }

    [Fact]
    public async Task A_perfume_changes_the_personality_and_an_undo_brings_the_former_back()
    {
        using var game = await Play.InRoomAsync();
        var avatar = TryOn(game).Avorins[1];
        var former = avatar.Coordinate.PerfumeId;

        Tap(game, Perfume);
        Assert.Equal(Perfume, avatar.Coordinate.PerfumeId);
        // The figure is checked beside the coordinate, since a change could reach the outfit data
        // without reaching the personality shown.
        Assert.Equal(Perfume, avatar.Entity.Personality!.PerfumeId);

        Tap(game, "undoButton");
        Assert.Equal(former, avatar.Coordinate.PerfumeId);
        Assert.Equal(former, avatar.Entity.Personality!.PerfumeId);
    }

    [Fact]
    public async Task Whoever_leaves_while_an_item_still_loads_is_asked_about_it()
    {
        const string owned = "1003-1-022-F";
        using var game = await Play.InRoomAsync();
        game.App.SceneHandler.LoadScene(SceneType.Dressup);
        Assert.True(game.Phone.Until(() => Sight.Of(owned).Any() && !game.App.LayerHandler.ExistsCurtain()));

        // No frame is stepped between the selection and OnBack, so the item has had no time to
        // load when the player leaves.
        CellOf(owned).Below<DressupItemCell>()[0].OnSelect();
        ((SceneHandler)game.App.SceneHandler).OnBack();

        Assert.True(game.Phone.Until(() => game.App.LayerHandler.Find<DressupConfirmPopup>() != null));
    }

    /// <summary>
    /// Enters the scene with the offered goods and returns once it can be tapped. The tutorial flag
    /// and the try-on data are set before LoadScene, so the scene finds them on entry. It waits
    /// until a cell shows and the curtain is gone, and Single fails unless exactly one scene is
    /// loaded.
    /// </summary>
    static DressupScene TryOn(Play game, params string[] more)
    {
        game.Phone.Finish(game.App.UserModel.Tutorial.UpdateFlagAsync(TutorialFlag.DressupZoomIn));
        game.App.TemporaryData.Add(TemporaryKey.TryOnData, new TryOnData { TryOnItemIds = [.. Offered, Perfume, .. more] });
        game.App.SceneHandler.LoadScene(SceneType.Dressup);
        Assert.True(game.Phone.Until(() => Sight.Of(Dress).Any() && !game.App.LayerHandler.ExistsCurtain()));
        game.Phone.Run(1);
        return Scenes.Roots.Select(root => root.Get<DressupScene>()).OfType<DressupScene>().Single();
    }

    /// <summary>
    /// An id can also be seen in the world, on a figure that wears the item, so only nodes outside
    /// it are taken. First throws if no such cell is in sight.
    /// </summary>
    static Node CellOf(string id) => Sight.Of(id).First(seen => !seen.InWorld).Node;

    static IEnumerable<string> ShownItems(DressupAvorin avatar) => avatar.Entity.AttachItemList.Select(item => item.itemId).Order();

    /// <summary>
    /// The pause lets the effect of a tap arrive before the caller checks it or taps again.
    /// </summary>
    static void Tap(Play game, string what)
    {
        game.Phone.Tap(what);
        game.Phone.Run(0.6);
    }
}
