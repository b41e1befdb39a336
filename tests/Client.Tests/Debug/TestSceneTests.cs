namespace Client.Tests.Debug;

using System.Numerics;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Develop;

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

        Assert.Equal(21, editor.TorsoRT!.Node.Position.X, tolerance: 0.05);
        Assert.Equal(1.1, editor.TorsoRT.Node.Scale.Y, tolerance: 0.01);
        Assert.Contains(editor.OutlineTexture!.Read().Pixels.ToArray(), pixel => pixel.A == 255);
    }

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
        game.Phone.Stepped += () => mostRaised = Math.Max(mostRaised, Raised());

        game.Phone.Hold(PointOf(0, 3), seconds: 0.2);
        game.Phone.Run(0.2);

        Assert.Equal(2, mostRaised);
        Assert.Equal(0, Raised());

        int Raised() => scene.Avorins.Count(avorin => HeightOf(avorin, AvorinDef.BoneDownALB) > HeightOf(avorin, AvorinDef.BoneDownALT));
        static float HeightOf(Avorin avorin, string bone) => avorin.Node.Search(bone)!.WorldPosition.Y;
    }

    [Fact]
    public async Task A_capture_shows_the_dancing_avatar_on_a_clear_ground_in_steps_of_its_own()
    {
        using var game = await Play.InRoomAsync();
        var scene = Open<AvorinTestScene>(game, SceneType.TestAvorin);
        var avorin = scene.GetAvorins()[0];
        scene.Node.Search("DebugBG")!.Active = false;
        scene.SitAndDanceAsync(avorin).Forget(scene.Gone);

        using (var capture = new CaptureComponent(75, 133, fps: 10, [avorin]))
        {
            Assert.True(game.Phone.Until(() => avorin.Animation.CurrentAnimation.Contains("dance")));
            Assert.Equal(0.1, Time.Delta);

            var pixels = capture.CaptureAll().Pixels.ToArray();
            Assert.Equal(0, pixels[0].A);
            Assert.Contains(pixels, pixel => pixel.A == 255);
        }

        game.Phone.Step();
        Assert.Equal(Headless.Frame, Time.Delta);
    }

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

        Assert.False(scene.SaveAddress());
        Assert.Equal(before, game.App.LocalData.GetString(LocalSaveKey.Uid));
    }

    static Vector2 PointOf(float x, float y) => Camera.Main!.ToScreen(new(x, y, 0));

    static T Open<T>(Play game, SceneType type) where T : AbstractScene
    {
        var app = (ApplicationOperator)game.App;
        app.SceneHandler.LoadScene(type);
        Assert.True(game.Phone.Until(() => app.SceneSwitcher.CurrentScene is T && !app.LayerHandler.ExistsCurtain(), seconds: 20));
        game.Phone.Run(0.5);
        return (T)app.SceneSwitcher.CurrentScene!;
    }
}
