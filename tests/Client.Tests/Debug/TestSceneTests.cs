/*
 * Runs the game's test scenes from the outside: thumbnail editor, avatar scenes, captures, test
 * login, pose photo and layout. Most tests start a game that is already in a room, switch scenes
 * with Open, which waits until the scene is ready, and then act by finger or by calling the scene.
 * PointOf turns world positions into screen points with the current main camera, so it is used
 * once the scene is up. Waiting is done by stepping the phone, not by real time.
 */
namespace Client.Tests.Debug;

using System.Numerics;
using Client.Tests.Framework;
using ContentBuilder.Vectors;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Develop;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Visit;

public sealed class TestSceneTests
{
    [Fact]
    public async Task The_outlines_copy_follows_the_dragged_dummy()
    {
        using var game = await Play.InRoomAsync();
        var editor = Open<ThumbnailEditor>(game, SceneType.TestThumbnailEditor);

        game.Phone.Drag(PointOf(0, 0), PointOf(1, 0));
        game.Phone.Wheel(1, PointOf(1, 0));
        game.Phone.Step();

        // The copy stands apart from the dummy: dragging the dummy to X 1 puts it at 21. One wheel
        // step enlarges it to 1.1.
        Assert.Equal(21, editor.TorsoRT!.Node.Position.X, tolerance: 0.05);
        Assert.Equal(1.1, editor.TorsoRT.Node.Scale.Y, tolerance: 0.01);
        Assert.Contains(editor.OutlineTexture!.Read().Pixels.ToArray(), pixel => pixel.A == 255);
    }

    /// <summary>
    /// The factors become world positions: 1 to 2.5 runs from X 0.8 to 1.7, away from the second
    /// avatar, which stands near 0.2. The second case comes back towards it, and the third, 0.38 to
    /// 0.5, stays too close to lead it.
    /// </summary>
    [Theory]
    [InlineData(1, 2.5f, true)]
    [InlineData(2.5f, 1, false)]
    [InlineData(0.3f, 0.5f, false)]
    public async Task A_finger_leads_the_nearer_avatar_only_away_from_it(float from, float to, bool leads)
    {
        using var game = await Play.InRoomAsync();
        var scene = Open<AvorinActionTest>(game, SceneType.TestAvorinAction);
        scene.SetBringMode(bring: true);

        game.Phone.Drag(PointOf(0.2f + from * 0.6f, 0.7f), PointOf(0.2f + to * 0.6f, 0.7f));

        // The farther avatar must not move at all, hence the exact comparison.
        Assert.Equal(-0.8f, scene.Avorins[0].GetPosition().X);
        Assert.Equal(leads, scene.Avorins[1].GetPosition().X > 0.21f);
        Assert.Equal(leads, AvorinDef.IsRight(scene.Avorins[1].GetDirection()));
    }

    [Fact]
    public async Task The_arms_of_both_avatars_rise_to_a_finger_above_them_and_sink_afterwards()
    {
        using var game = await Play.InRoomAsync();
        var scene = Open<AvorinActionTest>(game, SceneType.TestAvorinAction);
        var mostRaised = 0;
        // Hold returns only after the finger is lifted, so the arms have to be watched on each
        // step in between.
        game.Phone.Stepped += () => mostRaised = Math.Max(mostRaised, Raised());

        game.Phone.Hold(PointOf(0, 3), seconds: 0.2);
        game.Phone.Run(0.2);

        Assert.Equal(2, mostRaised);
        Assert.Equal(0, Raised());

        // An avatar counts as raised while its ALB bone is higher than its ALT bone.
        int Raised() => scene.Avorins.Count(avorin => HeightOf(avorin, AvorinDef.BoneDownALB) > HeightOf(avorin, AvorinDef.BoneDownALT));
        static float HeightOf(Avorin avorin, string bone) => avorin.Node.Search(bone)!.WorldPosition.Y;
    }

    [Fact]
    public async Task A_capture_shows_the_dancing_avatar_on_a_clear_ground_in_steps_of_its_own()
    {
        using var game = await Play.InRoomAsync();
        var scene = Open<AvorinTestScene>(game, SceneType.TestAvorin);
        var avorin = scene.GetAvorins()[0];
        // The background is switched off so that the ground of the picture can be transparent.
        scene.Node.Search("DebugBG")!.Active = false;
        scene.SitAndDanceAsync(avorin).Forget(scene.Gone);

        using (var capture = new CaptureComponent(75, 133, fps: 10, [avorin]))
        {
            Assert.True(game.Phone.Until(() => avorin.Animation.CurrentAnimation.Contains("dance")));
            // While the capture exists, time moves in its own steps, 1 / 10 fps = 0.1 seconds.
            // After it is disposed, the next step has the usual length again.
            Assert.Equal(0.1, Time.Delta);

            var pixels = capture.CaptureAll().Pixels.ToArray();
            Assert.Equal(0, pixels[0].A);
            Assert.Contains(pixels, pixel => pixel.A == 255);
        }

        game.Phone.Step();
        Assert.Equal(Headless.Frame, Time.Delta);
    }

    /// <summary>
    /// Red is weighted by alpha: 200 * 77 / 128 is about 120, and 200 * 128 / 281 about 91. Alpha
    /// weights itself in the second row, (51² + 77²) / 128 or about 67, but is full in the third,
    /// where that average would be about 142. Two clear pixels must give clear black and no
    /// division by zero.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(51, 77, 120, 67)]
    [InlineData(153, 128, 91, 255)]
    public void Merged_pixels_are_weighted_by_their_alphas(byte first, byte second, byte red, byte alpha) =>
        Assert.Equal(new(red, 0, 0, alpha), CaptureComponent.Merge(new(0, 0, 0, first), new(200, 0, 0, second)));

    [Fact]
    public async Task The_test_login_shows_the_players_ids_and_stores_nothing_with_a_wrong_mid()
    {
        using var game = await Play.InRoomAsync();
        var scene = Open<TestLoginScene>(game, SceneType.TestLogin);
        var uid = scene.Node.Search("uidInput")!.Get<TextInput>()!;
        var before = game.App.LocalData.GetString(LocalSaveKey.Uid);
        Assert.NotEmpty(uid.Text);

        uid.Text = "another";
        scene.Node.Search("midInput")!.Get<TextInput>()!.Text = "-1";

        // A mid of -1 is refused before anything is written, so the changed uid is not stored
        // either.
        Assert.False(scene.SaveAddress());
        Assert.Equal(before, game.App.LocalData.GetString(LocalSaveKey.Uid));
    }

    [Fact]
    public async Task The_avatar_takes_a_seat_and_leaves_it_while_the_chair_turns_and_is_dragged()
    {
        using var game = await Play.InRoomAsync();
        var scene = Open<AvorinTestScene>(game, SceneType.TestAvorin);
        var avorin = scene.GetAvorins()[0];
        var chair = scene.RoomItem = CreateChair();
        chair.Node.Position = new(1, -1, 0);

        var use = scene.UseObjectAsync(avorin, chair);
        // The chair answers false until the avatar sits on it and false again once it has left, so
        // this flag marks both ends of the stay.
        Assert.False(chair.CanAttachAvorin());
        Assert.True(game.Phone.Until(chair.CanAttachAvorin, seconds: 20));
        Assert.Equal(0, Vector3.Distance(new(0.25f, -0.81f, 0), avorin.Node.WorldPosition), tolerance: 0.001);
        Assert.Equal(AvorinDef.Direction.LEFT_DOWN, avorin.GetDirection());
        Assert.True(game.Phone.Until(() => !chair.CanAttachAvorin(), seconds: 30));

        // A drag that starts away from the chair leaves it alone; one that starts on it takes it
        // along.
        game.Phone.Drag(PointOf(-1, 3), PointOf(-1, 2));
        Assert.Equal(new(1, -1, 0), chair.Node.Position);
        game.Phone.Drag(PointOf(1, -1), PointOf(0, -1.5f));
        Assert.Equal(0, Vector3.Distance(new(0, -1.5f, 0), chair.Node.Position), tolerance: 0.05);

        var turn = scene.TurnObjectAsync(chair);
        // The looks are 3.1 seconds apart and each finds the next of four directions. Two of them
        // are mirrored and two are not, so the fifth look is back at the first.
        foreach (var mirror in (float[])[-1, -1, 1, 1, -1])
        {
            Assert.Equal(mirror, chair.Node.Scale.X);
            game.Phone.Run(3.1);
        }

        // Leaving the scene must cancel both tasks, which would otherwise go on with nodes that
        // are gone.
        Open<ZqfViewer>(game, SceneType.TestZqfViewer);
        Assert.True(use.IsCanceled && turn.IsCanceled);
    }

    [Fact]
    public async Task A_capture_exchanges_only_the_mobile_particle_shader_and_puts_it_back()
    {
        const string Mobile = "Mobile/Particles/Additive", Plain = "Sprites/Default";
        using var game = await Play.InRoomAsync();
        var avorin = Open<AvorinTestScene>(game, SceneType.TestAvorin).GetAvorins()[0];
        Particles[] sparks = [Add(Mobile), Add(Plain)];

        // The particles are inactive when the capture begins and are still found. Just the mobile
        // shader is exchanged, and the end of the using block restores it.
        using (new CaptureComponent(8, 8, fps: 30, [avorin]))
            Assert.Equal(["Varnel/Shader/ParticlesAdditive", Plain], sparks.Select(one => one.Material!.Shader));
        Assert.Equal([Mobile, Plain], sparks.Select(one => one.Material!.Shader));

        Particles Add(string shader)
        {
            var added = new Node("sparks", avorin.Node) { Active = false }.Add<Particles>();
            added.Material = new(shader);
            return added;
        }
    }

    [Fact]
    public async Task Each_server_of_the_test_login_has_its_own_ids_and_deleting_spares_the_others()
    {
        using var game = await Play.InRoomAsync();
        var servers = game.App.ServerDefine.List;
        // The second server has to be in the list before the scene opens and offers it. It shares
        // the address of the first, so the ids are kept apart by server, not by address.
        servers.Insert(1, new(new("second", game.Server.ApiAddress, false, servers[0].AssetServer, "", "", "", [])));
        var scene = Open<TestLoginScene>(game, SceneType.TestLogin);
        var choice = scene.Node.Search("serverSelect")!.Get<Dropdown>()!;
        var uid = scene.Node.Search("uidInput")!.Get<TextInput>()!;
        var own = uid.Text;

        choice.Index = 1;
        // Choosing a server changes the text field and the account in memory together. Nothing is
        // stored for this one yet, so both are empty.
        Assert.Equal(("", ""), (uid.Text, game.App.UserModel.Account.Uid));
        uid.Text = "another";
        Assert.True(scene.SaveAddress());
        Assert.Equal("another", game.App.LocalData.GetString(LocalSaveKey.Uid));

        game.Phone.Tap("Delete");
        game.Phone.Run(0.2);
        // Deleting empties the ids of the chosen server and leaves the choice where it was.
        Assert.Equal((1, ""), (choice.Index, uid.Text));

        choice.Index = 0;
        Assert.Equal((own, own), (uid.Text, game.App.UserModel.Account.Uid));

        choice.Index = 1;
        Open<TestTopScene>(game, SceneType.DebugTop);
        // Leaving the scene with the second server chosen puts the player's own account back.
        Assert.Equal(own, game.App.UserModel.Account.Uid);
    }

    [Fact]
    public async Task The_pose_photo_is_saved_only_once_there_is_one()
    {
        using var game = await Play.InRoomAsync();
        var hub = ((ApplicationOperator)game.App).SceneSwitcher.AdditiveScenes.OfType<PotMainOperationScene>().Single();
        game.Phone.Finish(hub.OpenTakePhoto());
        // The first "Save" comes before there is a photo and must write nothing. Only the one
        // after the picture has appeared does, so a single file is found at the end.
        foreach (var what in (string[])["Save", "Unique2", "moon"])
        {
            game.Phone.Run(0.6);
            game.Phone.Tap(what);
        }
        Assert.True(game.Phone.Until(() => game.Phone.Find("rawImage") != null, seconds: 30));
        game.Phone.Run(0.6);
        game.Phone.Tap("Save");
        game.Phone.Step();

        Assert.Single(Directory.GetFiles(Files.Pictures, "*.png", SearchOption.AllDirectories));
    }

    [Fact]
    public async Task The_layout_scene_shows_the_making_of_its_trees_badge()
    {
        using var game = await Play.InRoomAsync();
        // The scene is loaded directly because Open cannot pass the debug argument.
        game.App.SceneHandler.LoadScene(SceneType.PotLayout, ("debug", true));
        Assert.True(game.Phone.Until(() => Play.IsAtRestIn(SceneType.PotLayout), seconds: 20));
        game.Phone.Run(1);

        ((PotLayoutScene)((ApplicationOperator)game.App).SceneSwitcher.CurrentScene!).ShowDebugFruitBadge();

        Assert.True(game.Phone.Until(() => game.App.LayerHandler.Find<FruitBadgeCreateConfirm>() != null, seconds: 20));
    }

    /// <summary>
    /// Builds a chair without any game asset: a file with one clip that draws a triangle and one
    /// whose layer is named type_chair and draws nothing. The file lies in the cache folder and is
    /// overwritten on each call.
    /// </summary>
    static H6RoomObject CreateChair()
    {
        var writer = new ZqfWriter();
        var seat = new ZqfWriter.Contour(new(200, 150, 100), [new(-50, -50), new(50, -50), new(0, 50)], [0, 1, 2]);
        var drawing = new ZqfWriter.Drawn(seat) { Bounds = Rect.Between(new(-50), new(50)) };
        writer.AddClip("ld_0_0_0", 0, [new("seat", new ZqfWriter.Frame(0, Tweens: false, drawing))]);
        writer.AddClip("s_0_0_0", 0, [new("type_chair", new ZqfWriter.Frame(0, Tweens: false))]);
        var file = Path.Combine(Files.Cache, "chair.zqf");
        File.WriteAllBytes(file, writer.ToArray());
        return H6RoomObject.Create(file)!;
    }

    static Vector2 PointOf(float x, float y) => Camera.Main!.ToScreen(new(x, y, 0));

    static T Open<T>(Play game, SceneType type) where T : AbstractScene
    {
        var app = (ApplicationOperator)game.App;
        app.SceneHandler.LoadScene(type);
        // Being the current scene is not enough, as the curtain may still cover it and block
        // touches. The short run afterwards lets the scene settle.
        Assert.True(game.Phone.Until(() => app.SceneSwitcher.CurrentScene is T && !app.LayerHandler.ExistsCurtain(), seconds: 20));
        game.Phone.Run(0.5);
        return (T)app.SceneSwitcher.CurrentScene!;
    }
}
