/*
 * Tests how PotCameraHandler sizes, limits and moves a camera in a headless engine. The
 * constructor ties one handler to a bare camera; a test then sends it gestures or timed moves and
 * reads the result back from the camera. Timed moves progress as phone.Run lets game time pass, so
 * a check made before that call sees the camera where it started.
 */
namespace Client.Tests.Room;

using System.Numerics;
using Engine;
using R3;
using Varnel.Ostrel.Room;

public sealed class CameraTests : IDisposable
{
    readonly Headless phone = Headless.Start();
    readonly Camera camera = new Node("camera").Add<Camera>();
    readonly PotCameraHandler handler;

    public CameraTests() => handler = new(camera, visit: false);

    public void Dispose() => phone.Dispose();

    /// <summary>
    /// The play size keeps the same half width on both screen shapes: 5.12 × 1080 / 1920 and 6.912
    /// × 1000 / 2400 both give 2.88. A visit changes the play size and leaves the view size alone.
    /// </summary>
    [Theory]
    [InlineData(1080, 1920, false, 5.12, 12.987)]
    [InlineData(1080, 1920, true, 6.542, 12.987)]
    [InlineData(1000, 2400, false, 6.912, 15.82)]
    public void The_two_modes_fit_the_screen(int width, int height, bool visit, double play, double view)
    {
        var sized = new PotCameraHandler(camera, width, height, visit);

        Assert.Equal(play, sized.PlayModeOrthographicSize, tolerance: 0.001);
        Assert.Equal(view, sized.ViewModeOrthographicSize, tolerance: 0.001);
    }

    [Fact]
    public void No_gesture_shows_what_lies_beside_the_room()
    {
        for (var i = 0; i < 500; i++)
        {
            handler.OnScroll(new(Dice.Next(-9f, 9f), Dice.Next(-9f, 9f)));
            handler.OnZoom(Dice.Next(0.5f, 2f));

            // Two opposite corners bound the whole visible rectangle. The limit 7.306 lies just
            // above 12.987 × 1080 / 1920, and 15.821 just above the view size of the tall screen.
            foreach (var corner in new[] { camera.ToWorld(Vector2.Zero), camera.ToWorld(new(Screen.Width, Screen.Height)) })
            {
                Assert.InRange(corner.X, -7.306, 7.306);
                Assert.InRange(corner.Y, -15.821, 15.821);
            }
            Assert.InRange(camera.Size, handler.MinSize, handler.MaxSize);
        }
    }

    [Fact]
    public void Gestures_yield_to_a_move_and_the_mode_follows_it()
    {
        handler.SetPlayMode();
        var scale = 0f;
        handler.ScaleObservable.Subscribe(value => scale = value);

        handler.TransitionToViewMode(1.5f, duration: 1);
        // A short step puts the move under way but far from its end, so the zoom that follows
        // meets a running move.
        phone.Run(0.02);
        var size = camera.Size;
        handler.OnZoom(2);
        Assert.Equal(size, camera.Size);
        Assert.False(handler.IsViewMode.CurrentValue);

        phone.Run(1.1);
        Assert.Equal(new(0, 1.5f, -5), camera.Node.Position);
        Assert.True(handler.IsViewMode.CurrentValue);
        Assert.Equal(0.203, scale, tolerance: 0.001);
    }

    [Fact]
    public void Only_the_move_that_arrives_reports_it()
    {
        List<string> arrived = [];
        handler.FocusCameraTo(new(1, 1, 0), 5, duration: 1, () => arrived.Add("replaced"));
        handler.FocusCameraTo(new(2, 2, 0), 5, duration: 1, () => arrived.Add("second"));
        phone.Run(1.1);
        // The camera already stands there, and no time passes before the check, so the callback
        // has to come from within this call.
        handler.FocusCameraTo(new(2, 2, 0), 5, duration: 1, () => arrived.Add("there already"));

        Assert.Equal(["second", "there already"], arrived);
    }

    [Fact]
    public void A_stored_zoom_comes_back()
    {
        handler.SetViewMode(0);
        handler.OnZoom(1.5f);
        var (size, scale) = (camera.Size, handler.ZoomScale);

        // Switching modes discards the zoomed size, so only the stored scale can bring it back.
        handler.SetPlayMode();
        handler.SetScale(scale);

        Assert.Equal(size, camera.Size, tolerance: 0.001);
    }

    [Fact]
    public void Following_stays_with_the_target_that_is_left()
    {
        Node left = new("left") { Position = new(-3, 0, 0) }, right = new("right") { Position = new(3, 2, 0) };
        handler.SetPlayMode();
        // With both targets alive the camera aims at their middle plus the offset: (0 + 2) / 2 + 1
        // = 2 for Y.
        handler.Following(left, right, offset: Vector2.UnitY);
        phone.Run(2);
        Assert.Equal(2, camera.Node.Position.Y, tolerance: 0.01);

        left.Destroy();
        phone.Run(2);

        Assert.Equal(1, handler.FollowingStatus);
        Assert.Equal(3, camera.Node.Position.X, tolerance: 0.01);
    }
}
