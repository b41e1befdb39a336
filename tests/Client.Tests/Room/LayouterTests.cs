/*
 * Tests PotLayouter, which builds, replaces, hides and animates the furniture of a room, and
 * PotOverviewTextureCreator, which takes a picture of a layout. Most tests call Stage.Furnish to
 * build the starter items with some changes, act on the layouter, and then inspect the nodes under
 * Stage.Root. Effects such as fades and flashes need Stage.Phone.Run to progress, and several
 * tests depend on exactly how long they let it run.
 */
namespace Client.Tests.Room;

using System.Numerics;
using Engine;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

public sealed class LayouterTests : RoomTests
{
    PotLayouter Layouter => Stage.Layouter;

    [Fact]
    public void A_new_layout_replaces_only_what_differs()
    {
        Stage.Furnish((ItemType.Rug, RoomStage.Rug));
        var tree = Layouter.Find(ItemType.Tree);
        var bed = Layouter.Find(ItemType.Bed);

        // This layout no longer names the rug, so the rug must go, while the other bed takes the
        // place of the starter bed.
        Stage.Furnish((ItemType.Bed, RoomStage.OtherBed));

        Assert.Same(tree, Layouter.Find(ItemType.Tree));
        // The variable still refers to the old bed, so Live is needed to tell that it has been
        // destroyed.
        Assert.Null(bed.Live());
        Assert.Equal(ItemType.Bed, Layouter.Find(RoomStage.OtherBed)?.ItemType);
        Assert.Null(Layouter.Find(ItemType.Rug));
        Assert.Equal(13, Stage.Root.Children.Count);
    }

    [Theory]
    [InlineData("SELF_MOTION", RoomStage.Pet)]
    [InlineData("HAIR", RoomStage.Rug)]
    [InlineData("rug", RoomStage.Rug)]
    [InlineData("BED", "1043-1-999-P")]
    public void An_item_that_cannot_be_placed_changes_nothing(string position, string id)
    {
        Stage.Furnish();

        Assert.False(Stage.Phone.Await(Layouter.SetFixedItemAsync(new PotEquipItem { Position = position, ItemId = id })));
        // A false result alone would not show that the room is intact; an empty difference to the
        // starter items and the unchanged number of nodes do.
        Assert.Empty(Layouter.GetDiff(RoomSlots.StarterItems));
        Assert.Equal(13, Stage.Root.Children.Count);
    }

    [Fact]
    public void Items_that_arrive_after_the_end_are_not_built()
    {
        var building = Layouter.CreateAsync(RoomStage.Layout());
        // Disposing comes before the loading is awaited, so the items arrive at a layouter that
        // has already ended. The stage disposes it once more afterwards, which it must tolerate.
        Layouter.Dispose();
        Stage.Phone.Await(building);

        Assert.Empty(Stage.Root.Children);
    }

    [Fact]
    public void A_part_with_its_own_order_keeps_it()
    {
        Stage.Furnish();

        var orders = Layouter.Find(ItemType.Pot)!.Node.Below<WorldSprite>().Select(part => part.Order).Distinct().Order();

        // Distinct and sorted, the pot's sprites use just two orders: the slot's own, and one just
        // below the fence for the part that sets its own.
        Assert.Equal([RoomSlots.TypeToOrder(ItemType.Fence) - 1, RoomSlots.TypeToOrder(ItemType.Pot)], orders);
    }

    [Theory]
    [InlineData(0, 1.6f, ItemType.Bed)]
    [InlineData(0, 5.5f, ItemType.Tree)]
    [InlineData(0, -2, ItemType.None)]
    public void A_tap_finds_furniture_but_not_the_floor(float x, float y, ItemType expected)
    {
        // The rug and the frame are there as obstacles: a tap must pass through both, and where
        // only they could be hit the result is null, read here as None.
        Stage.Furnish((ItemType.Rug, RoomStage.Rug), (ItemType.Frame, RoomStage.Frame));

        Layouter.TryGetHitFrontFixedObject(Stage.Camera, Stage.Camera.ToScreen(new(x, y, 0)), out var hit);

        Assert.Equal(expected, hit?.ItemType ?? ItemType.None);
    }

    [Fact]
    public void Hidden_items_come_back_to_their_places()
    {
        Stage.Furnish();

        Layouter.Hidden = true;
        Assert.Empty(Layouter.CurrentEquipItems);
        Layouter.Hidden = false;

        Assert.Equal(new(0, 1.6f, 0), Layouter.Find(ItemType.Bed)!.Node.Position);
    }

    [Fact]
    public void The_frame_fills_the_view_and_returns_whole_after_a_fade()
    {
        Stage.Furnish((ItemType.Frame, RoomStage.Frame));
        var frame = Layouter.Find(ItemType.Frame)!.Node;
        Box top = (Box)frame.Find("Top")!, center = (Box)frame.Find("Center")!, bottom = (Box)frame.Find("Bottom")!;
        // The stage's camera has size 13 and sits at height 0, so the view's upper edge is at 13.
        Assert.Equal(13, top.Corner(1).Y, tolerance: 0.001);
        // The boxes must overlap a little, between 0.1 and 0.5, so that no gap shows between them.
        Assert.InRange(center.Corner(1).Y - top.Corner(0).Y, 0.1, 0.5);
        Assert.InRange(bottom.Corner(1).Y - center.Corner(0).Y, 0.1, 0.5);

        Layouter.SetViewMode(false);
        Stage.Phone.Run(0.5);
        Assert.All(frame.Below<Drawable>(), part => Assert.False(part.Enabled));

        // No frame runs after this call, so it has to undo at once both the disabling and the
        // faded alpha that the fade left behind.
        Layouter.SetViewModeImmediate(true);
        Assert.All(frame.Below<Drawable>(), part => Assert.True(part is { Enabled: true, Color.A: 1 }));
    }

    [Fact]
    public void A_flash_that_another_cuts_short_leaves_its_item_as_it_was()
    {
        Stage.Furnish();
        var bed = Layouter.Find(ItemType.Bed)!.Node;
        Layouter.PopAndFlushItem(ItemType.Bed);
        // Stops in the middle of the flash, while the bed is enlarged and its parts carry a
        // special material.
        Stage.Phone.Run(0.08);
        Assert.True(bed.Scale.X > 1.1f);
        Assert.All(bed.Below<Drawable>(), part => Assert.NotNull(part.Material));

        // Starting the next flash must reset the bed immediately, since no time passes before the
        // checks.
        Layouter.PopAndFlushItem(ItemType.Bath);

        Assert.Equal(Vector3.One, bed.Scale);
        Assert.All(bed.Below<Drawable>(), part => Assert.Null(part.Material));
    }

    [Fact]
    public void The_music_balloon_fades_after_the_last_request_even_if_that_came_while_hidden()
    {
        // Furnish is avoided because it would also display the items, and here the first fade
        // request has to come while they are hidden. That is also why the balloon is looked up
        // among sleeping nodes.
        Stage.Phone.Await(Layouter.CreateAsync(RoomStage.Layout()));
        var player = Layouter.GetDecoLeftObject()!;
        var balloon = player.Node.Below<Balloon>(sleeping: true).Single();
        player.UpdatePotSceneStatus(currentItem: null);
        player.FadeOutIcon(2000);
        Layouter.DisplayAllItems(skipStart: false);
        player.ShowIcon(true);
        Stage.Phone.Run(3);
        Assert.True(balloon.IsHidden);

        player.ShowIcon(true);
        player.FadeOutIcon(2000);
        Stage.Phone.Run(1);
        player.FadeOutIcon(2000);
        // Now 2.8 seconds have passed since the first request but only 1.8 since the second, so
        // the balloon still shows; one more second takes it past the 2000 milliseconds.
        Stage.Phone.Run(1.8);
        Assert.True(balloon.IsIdle);

        Stage.Phone.Run(1);
        Assert.True(balloon.IsHidden);
    }

    [Fact]
    public void A_thumbnail_shows_its_own_layout_and_leaves_nothing_behind()
    {
        var assets = Stage.Phone.Assets;
        var roots = Scenes.Roots.Count;
        Texture picture;
        // The creator is disposed before the checks, so the picture must outlive it and its
        // temporary scene roots must be gone.
        using (var creator = new PotOverviewTextureCreator(RoomStage.Layout(), assets)) picture = Stage.Phone.Await(creator.ShotAsync());

        // Reads the pixel in column 90 of row 190, where the lawn is expected, so green has to
        // dominate.
        var lawn = picture.Pixels[190 * picture.Width + 90];
        Assert.True(lawn.G > lawn.R && lawn.G > lawn.B, $"{lawn}");
        Assert.Equal(roots, Scenes.Roots.Count);
    }
}
