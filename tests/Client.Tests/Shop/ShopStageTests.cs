/*
 * Runs the shop's stage, with its avatars, furniture and story, inside a whole game started by
 * Play.InRoomAsync. Some tests go through the screens by taps and deep links; others call
 * OpenStage, which loads the shop scene and puts a ShopSelectorUtility of the test's own over that
 * scene's avatar controller and furniture holder. Time passes only as the test runs the phone, so
 * each wait is a condition with a limit. Theme supplies the outfits and furniture used to fill the
 * stage.
 */
namespace Client.Tests.Shop;

using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Shop;

public sealed class ShopStageTests
{
    const string Seesaw = "2001-2-001-P", Record = "2003-2-016-P", RecordPlayer = "2003-2-002-P", Pet = "2002-2-015-P";
    const string Stove = "2007-2-003-P";

    /// <summary>
    /// Centres lists the index expected in front after each swap. Fashion goes through all models,
    /// so three give 1, 2, 0. FashionA keeps to the even indices and FashionB to the odd ones, so
    /// with four they give 2, 0 and 3, 1.
    /// </summary>
    [Fact]
    public async Task Each_swap_leaves_the_next_model_alone_before_the_camera()
    {
        using var game = await Play.InRoomAsync();
        var stage = OpenStage(game);
        (int Count, GachaType Type, int[] Centres)[] cases =
        [
            (2, GachaType.Fashion, [1, 0]),
            (3, GachaType.Fashion, [1, 2, 0]),
            (4, GachaType.Fashion, [1, 2, 3, 0]),
            (3, GachaType.FashionA, [2, 0]),
            (3, GachaType.FashionB, [1]),
            (4, GachaType.FashionA, [2, 0]),
            (4, GachaType.FashionB, [3, 1]),
        ];
        stage.Pot.FocusCenter(duration: 0);
        foreach (var (count, type, centres) in cases)
        {
            // All cases share one stage, so the models and the rotation of the case before have to
            // go first.
            stage.Avorin.Clear();
            stage.Avorin.ResetPosition();
            game.Phone.Finish(stage.Avorin.CreateAsync(type, [.. Theme(game).CoordinateList.Take(count)]));
            using var swaps = new ShopAvorinSwapModel();
            game.Phone.Finish(swaps.Setup(stage.Avorin.Avorins));
            foreach (var centre in centres)
            {
                var hasArrived = false;
                // The next index is asked for before UpdateAvorinIndex moves the model on; the
                // other way round, the stage would be told of the index after it.
                stage.Avorin.SetCurrentSelectedIndex(swaps.GetNextAvorinIndex(type));
                swaps.UpdateAvorinIndex(type);
                stage.Avorin.RotatePosition(type, () => hasArrived = true);

                Assert.True(game.Phone.Until(() => hasArrived));
                Assert.Equal(centre, swaps.GetCurrentAvorinIndex(type));
                // Single makes this two checks: the expected model is within 3 of the middle, and
                // no other model is.
                Assert.Same(stage.Avorin.GetAvorin(centre), Assert.Single(stage.Avorin.Avorins, one => Math.Abs(one.GetPosition().X) < 3));
            }
        }
    }

    [Fact]
    public async Task A_model_chosen_in_the_room_comes_before_the_camera_to_try_an_item_on()
    {
        using var game = await Play.InRoomAsync();
        var phone = game.Phone;
        var avatars = OpenMixedGacha(game).Below<ShopAvorinController>()[0];
        // The item's parent is what gets tapped, by its name.
        var slot = game.App.LayerHandler.Find<LootboxMixItemList>()!.Node.Below<CommonItem>()[0].Node.Parent!;

        phone.Tap("swapButton");
        phone.Run(1);
        phone.Tap(slot.Name);

        // Waits for the animation to begin before waiting for its end. Otherwise the second wait
        // could pass at once, before the choice had any effect.
        Assert.True(phone.Until(() => avatars.AnimationPlaying));
        Assert.True(phone.Until(() => !avatars.AnimationPlaying));
        Assert.Same(avatars.GetAvorin(1), Assert.Single(avatars.Avorins, one => Math.Abs(one.GetPosition().X) < 3));
    }

    [Fact]
    public async Task Avatars_outlive_a_piece_of_furniture_that_is_touched_while_another_comes_into_its_place()
    {
        using var game = await Play.InRoomAsync();
        var phone = game.Phone;
        game.App.UserModel.Account.UpdateLevel(new() { Level = 3 }, null, 0);
        game.App.Service.DeepLinkAction("jump/Shop/lucky_shop_id=choicebag");
        string[] way =
            ["wait WebViewPopup 60", "tap とじる", "tap tryingButton", "tap btnModel", "wait 試着中", "step 1", $"scroll {Stove}", "step 1"];
        Assert.True(new Driver(phone, TextWriter.Null).Run(way));
        var stage = Camera.Main!.Node.Parent!;
        var avatars = stage.Below<ShopAvorinController>()[0].GetAvorins();
        var room = stage.Below<ShopPotItemHolder>()[0];
        var umbrella = room.Find(ItemType.DecoRight)!;
        // Looks down the column x = 610, from y = 560 to 1309, for the first point where a touch
        // hits the umbrella and not a piece in front of it. First throws if there is none.
        var touch = Enumerable.Range(0, 750).Select(y => new System.Numerics.Vector2(610, 560 + y))
            .First(point => room.TryGetHitObject(point, out var piece) && piece == umbrella);

        // Decoding is delayed, too.
        phone.Delay = _ => 4;
        // The stove takes the umbrella's place, but the delay keeps it loading, so the touch half
        // a second later still meets the old piece.
        phone.Tap(Stove);
        phone.Run(0.5);
        phone.Tap(touch);
        phone.Delay = null;

        // Once the umbrella is gone, the avatars must still live: its removal in mid-touch may not
        // take them along.
        Assert.True(phone.Until(() => umbrella.Live() is null));
        Assert.All(avatars, avatar => Assert.NotNull(avatar.Live()));
    }

    [Fact]
    public async Task A_gachas_room_keeps_its_particles_when_the_screens_have_come()
    {
        using var game = await Play.InRoomAsync();

        // OpenMixedGacha returns only when the swap button can be touched, so the particles are
        // looked at after the screens have come.
        var room = OpenMixedGacha(game).Below<ShopPotItemHolder>()[0];

        var particles = room.Node.Below<PotObject>().SelectMany(piece => piece.Node.Children).Where(part => part.Name == "particle");
        Assert.Contains(particles, part => part.Active);
    }

    [Fact]
    public async Task Avatars_that_load_while_the_stage_is_cleared_never_arrive()
    {
        using var game = await Play.InRoomAsync();
        var avatars = OpenStage(game).Avorin;

        // Not awaited, so that Clear comes while the avatars are still loading.
        var creating = avatars.CreateAsync(GachaType.Pot, Theme(game).CoordinateList);
        avatars.Clear();
        // A cancelled task is completed as well, so this wait ends without throwing and the next
        // line can tell how it ended.
        game.Phone.Until(() => creating.IsCompleted);

        Assert.True(creating.IsCanceled);
        Assert.Empty(avatars.Node.Children);
    }

    [Fact]
    public async Task Music_needs_a_player_and_a_cleared_room_can_be_furnished_again()
    {
        using var game = await Play.InRoomAsync();
        var stage = OpenStage(game);
        var trying = new ShopTrying(stage, game.App.Master);
        game.Phone.Finish(stage.Avorin.CreateAsync(GachaType.Pot, Theme(game).CoordinateList));
        game.Phone.Finish(stage.Pot.CreateAsync(Theme(game).PotItems));
        // Something has to be playing before the room is cleared, or the later check that it
        // stopped would prove nothing.
        stage.PlayTimelineObject(Seesaw);
        Assert.True(stage.PlayingTimelineObject);

        stage.Pot.Clear();
        stage.Pot.SetActive();

        Assert.False(stage.PlayingTimelineObject);
        // The order matters, as each call builds on those before. The record fails in the cleared
        // room, works once the player is there, and is taken off again when tried a second time.
        Assert.False(Try(Record));
        Assert.True(Try(RecordPlayer));
        Assert.True(Try(Record));
        Assert.False(Try(Record));
        Assert.True(Try(Pet));
        Assert.True(Try("2002-1-010-F"));

        // Tells whether the item is worn or placed after the call, not whether the call did
        // something. So false can mean refused or taken off.
        bool Try(string id)
        {
            var item = game.App.Master.Item.GetOrDefault(id)!;
            game.Phone.Finish(trying.ItemEquipAsync(0, item));
            return trying.IsItemEquipped(0, item);
        }
    }

    [Fact]
    public async Task A_story_is_skipped_step_by_step_and_reports_its_end_once()
    {
        using var game = await Play.InRoomAsync();
        var story = game.App.Master.ShopStory.GetOrDefault("festival")!;
        var layer = game.Phone.Result(game.App.LayerHandler.OpenAsync<ShopStoryLayer>());
        var ends = 0;
        layer.Play(story.ImageUrl, "ひとつ<br>ふたつ", avatarCoordinates: null, layouts: null, () => ends++);
        game.Phone.Run(1.2);

        for (var taps = 0; taps < 5; taps++)
        {
            // Checked before each tap, so four taps must leave the story open. After the fifth it
            // has 1.5 seconds to go.
            Assert.False(layer.IsClosing);
            game.Phone.Tap(new System.Numerics.Vector2(375, 600));
            game.Phone.Step();
        }

        Assert.True(game.Phone.Until(() => layer.Live() is null, seconds: 1.5));
        // Taps and closing together may call the end only once.
        Assert.Equal(1, ends);
    }

    [Fact]
    public async Task Loading_the_shop_within_the_shop_begins_it_anew()
    {
        using var game = await Play.InRoomAsync();
        var stage = OpenStage(game);
        game.Phone.Finish(stage.Avorin.CreateAsync(GachaType.Pot, Theme(game).CoordinateList));
        var layers = game.App.LayerHandler;
        var screens = layers.GetLayerCanvasTransform(LayerType.Middle)!;
        var headers = screens.Children.Count;
        var first = layers.Find<LootboxThemeList>();

        game.App.SceneHandler.LoadScene(SceneType.Shop);

        // The old list must be gone as well; without that condition the wait could pass at once on
        // the list from before the reload.
        Assert.True(game.Phone.Until(() => first.Live() is null && layers.Find<LootboxThemeList>() != null && !layers.ExistsCurtain(), 30));
        Assert.Empty(stage.Avorin.Avorins);
        // The same number as before shows that the old screens were replaced and the new ones not
        // stacked on them.
        Assert.Equal(headers, screens.Children.Count);
    }

    /// <summary>
    /// Asks the server for theme 101 on each call.
    /// </summary>
    static ShopCoordeInfo Theme(Play game) => game.Phone.Result(game.App.Network.CallAsync(
        to => new Gacha.GachaClient(to).ThemeDetailAsync(new ThemeIdRequest { ThemeId = 101 }), repeatable: true)).CoordeInfo;

    /// <summary>As an ended theme, which tells no story first.</summary>
    /// <returns>The scene's root.</returns>
    static Node OpenMixedGacha(Play game)
    {
        game.App.Service.DeepLinkAction("jump/Shop/theme_id=102,gacha_id=1020,InvalidTerm");
        // Finding the button is not enough: it needs a touch point, so that the caller's taps
        // reach it.
        Assert.True(game.Phone.Until(() => Sight.Of("swapButton").Any(seen => seen.TouchPoint() != null), seconds: 60));
        game.Phone.Run(1);
        return Camera.Main!.Node.Parent!;
    }

    /// <summary>
    /// Waits for the list and for the curtain to go before looking for the scene's parts.
    /// </summary>
    static ShopSelectorUtility OpenStage(Play game)
    {
        var app = game.App;
        app.SceneHandler.LoadScene(SceneType.Shop);
        Assert.True(game.Phone.Until(() => app.LayerHandler.Find<LootboxThemeList>() != null && !app.LayerHandler.ExistsCurtain(), 30));
        var scene = Camera.Main!.Node.Parent!;
        return new(
            scene.Below<ShopAvorinController>()[0], scene.Below<ShopPotItemHolder>(sleeping: true)[0], app.Master.Item,
            app.Asset.Animation, app.Asset.PotItem, app.Sound, app.Service.EventSkin.GetEventBgmPath);
    }
}
