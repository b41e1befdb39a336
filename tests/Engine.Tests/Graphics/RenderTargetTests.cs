/*
 * Points cameras at rented targets and reads the pixels back, directly or through a Picture on the
 * screen. Read gives the camera's present view without a step of the phone, Render paints at once
 * even for a disabled camera, and a Picture follows its target as the phone steps. A returned
 * target takes no more painting, though the camera still points at it.
 */
using System.Numerics;

namespace Engine.Tests.Graphics;

public sealed class RenderTargetTests : IDisposable
{
    readonly Stand stand = new();

    public void Dispose() => stand.Dispose();

    [Fact]
    public void Reading_gives_straight_alpha_from_the_top()
    {
        var target = RenderTarget.Rent(300, 200);
        stand.Camera.Target = target;
        stand.Camera.Size = 1;
        // Size 1 shows 2 units on 200 rows, 100 pixels a unit, so (-1, 0.5) lands at column 150 -
        // 100 = 50 and row 100 - 50 = 50 from the top. ToScreen counts from the bottom and gives
        // 150.
        Stand.Show(new(1, 0.5f, 0, 0.5f), new(-1, 0.5f, 0));

        var read = target.Read();
        Assert.Equal(new Rgba(255, 128, 0, 128), read.Pixels[50 * 300 + 50], Near);
        Assert.Equal(default, read.Pixels[150 * 300 + 50]);
        Assert.Equal(new Vector2(50, 150), stand.Camera.ToScreen(new(-1, 0.5f, 0)));

        target.Return();
        // A target rented again at the same size must come blank, even if it is the one just
        // returned.
        Assert.Equal(default, RenderTarget.Rent(300, 200).Read().Pixels[50 * 300 + 50]);
    }

    [Fact]
    public void A_picture_shows_what_its_target_sees_now()
    {
        stand.Phone.Paints = true;
        var target = RenderTarget.Rent(100, 100);
        // Stands far from the stand's own camera, so the sprite can reach the screen only through
        // the picture.
        var eye = new Node("eye") { Position = new(50, 0, 0) }.Add<Camera>();
        eye.Target = target;
        eye.Size = 0.5f;
        var sprite = Stand.Show(new(1, 0, 0), new(50, 0, 0));
        var canvas = new Box("canvas").Add<global::Engine.Canvas>().Node;
        var picture = new Box("picture", canvas) { Grow = new(200, 200) }.Add<Picture>();
        picture.Source = target;
        stand.Phone.Step();
        Assert.Equal(new Rgba(255, 0, 0), stand.See());

        sprite.Color = new(1, 0, 0, 0.5f);
        stand.Phone.Step();
        Assert.Equal(new Rgba(128, 0, 0), stand.See());

        var painted = stand.Phone.Window.Painted;
        stand.Phone.Run(0.1);
        Assert.Equal(painted, stand.Phone.Window.Painted);
        Assert.Equal(0, stand.Phone.Garbage());

        var cover = new Box("cover", canvas) { Grow = new(Screen.Width, Screen.Height) };
        cover.Add<Image>().Color = new(0, 0, 1);
        sprite.Color = Color.White;
        stand.Phone.Step();
        Assert.Equal(new Rgba(0, 0, 255), stand.See());
        // The sprite is opaque again by now, so alpha 128 is the old painting; the target catches
        // up once the cover is gone.
        Assert.Equal(128, target.Shown()!.Gpu!.Read()[5050].A);  // nobody would see it painted

        cover.Destroy();
        stand.Phone.Step();
        Assert.Equal(new Rgba(255, 0, 0), stand.See());
    }

    [Fact]
    public void A_disabled_camera_paints_when_told_to()
    {
        var target = RenderTarget.Rent(100, 100);
        stand.Camera.Target = target;
        stand.Camera.Enabled = false;
        var sprite = Stand.Show(new(0, 0, 1));
        stand.Camera.Size = 0.5f;
        stand.Camera.Render();
        // Gone before the read, so the blue must come from the painting done by Render.
        sprite.Node.Destroy();

        Assert.Equal(new Rgba(0, 0, 255), target.Read().Pixels[5050]);
    }

    [Fact]
    public void A_camera_whose_target_was_returned_paints_nothing()
    {
        var target = RenderTarget.Rent(100, 100);
        stand.Camera.Target = target;
        Stand.Show(new(0, 0, 1));
        target.Return();

        Assert.Equal(new Rgba(0, 0, 0), stand.Phone.Window.Look().Pixels[Screen.Height / 2 * Screen.Width + Screen.Width / 2]);
    }

    static bool Near(Rgba a, Rgba b) =>
        Math.Abs(a.R - b.R) < 3 && Math.Abs(a.G - b.G) < 3 && Math.Abs(a.B - b.B) < 3 && Math.Abs(a.A - b.A) < 3;
}
