/*
 * Paints small scenes on a headless phone and compares pixels: what order, depth, clips, cameras
 * and layers let through, how recoloured copies are made and kept, and whether leaving out hidden
 * parts changes the picture. Tests read the screen through the Stand, where a unit is 100 points,
 * or record a PaintList themselves and count its batches. xUnit makes a new instance for each
 * test, so each gets its own stand, but PaintList.SkipsHidden, SortLayers and ColorPage are static
 * and don't belong to it.
 */
using System.Numerics;

namespace Engine.Tests.Graphics;

public sealed class PaintingTests : IDisposable
{
    static readonly Color red = new(1, 0, 0), green = new(0, 1, 0), blue = new(0, 0, 1);

    readonly Stand stand = new();

    public void Dispose() => stand.Dispose();

    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(17, 0.3f, 1)]
    [InlineData(-3, -1.4f, 1)]
    [InlineData(0, 1, 0.9f)]
    public void Leaving_out_hidden_tiles_changes_nothing_in_the_picture(float angle, float scale, float alpha)
    {
        using var stand = new Stand();
        for (var layer = 0; layer < 3; layer++)
        {
            var sprite = Stand.Show(Color.White, new(layer * 0.7f, layer, -layer));
            sprite.Sprite = Ring(layer);
            sprite.Color = Color.White.Fade(alpha);
            sprite.Node.Angles = new(0, 0, angle * layer);
            sprite.Node.Scale = new(scale, Math.Abs(scale), 1);
        }

        Assert.InRange(GreatestErrorOfSkipping(stand), 0, 6);

        static Sprite Ring(int layer)
        {
            const int Side = 900;
            var texture = new Texture(Side, Side);
            for (var i = 0; i < Side * Side; i++)
            {
                var distance = new System.Numerics.Vector2(i % Side - Side / 2, i / Side - Side / 2).Length();
                // Cover is full from 76 to 424 pixels from the middle and zero within 60 and
                // beyond 440; at 62 it is 2 * 16 = 32. So each ring has opaque, soft and clear
                // parts, and a tile wrongly left out behind a soft or clear one would show.
                var cover = Math.Clamp(Math.Min(440 - distance, distance - 60) * 16, 0, 255);
                texture.Pixels[i] = new((byte)(i % Side / 4), (byte)(i / Side / 4), (byte)(layer * 120), (byte)cover);
            }
            texture.Upload();
            return new(texture, new(0, 0, Side, Side), new(0.5f));
        }
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(150, 0)]
    [InlineData(0, 20)]
    public void A_clipped_picture_hides_only_what_lies_behind_its_clip(float radius, float angle)
    {
        var canvas = new Box("canvas");
        canvas.Add<Engine.Canvas>();
        Fill(canvas, red);
        // The mask reaches about 167 points to each side and, turned by 20 degrees, about 233, so
        // the look at 3 units, 300 points out, finds the red ground though the green box reaches
        // 450.
        var mask = new Box("mask", canvas) { Grow = new(333.3f, 444.4f), Angles = new(0, 0, angle) };
        mask.Add<Mask>().Radius = radius;
        Fill(new Box("large", mask) { Grow = new(900, 900) }, green);

        Assert.Equal(0, GreatestErrorOfSkipping(stand));
        Assert.Equal((Rgba)green, stand.See());
        Assert.Equal((Rgba)red, stand.See(3));

        static void Fill(Box box, Color color)
        {
            var image = box.Add<Image>();
            image.Sprite = Stand.Plain(color, size: 200);
            image.Fill = Engine.Fill.Sliced;
        }
    }

    [Fact]
    public void A_tilted_photo_has_smooth_edges()
    {
        var canvas = new Box("canvas");
        canvas.Add<Engine.Canvas>();
        var photo = new Box("photo", canvas) { Grow = new(100, 100), Angles = new(0, 0, 10) };
        photo.Add<Picture>().Source = Stand.Plain(Color.White).Texture;

        Assert.Contains(stand.Phone.Window.Look().Pixels.ToArray(), pixel => pixel.R is > 10 and < 245);
    }

    [Fact]
    public void The_rim_of_a_sliced_picture_stays_sharp_where_it_is_squashed()
    {
        const int Side = 96, Rim = 4;
        var texture = new Texture(Side, Side);
        for (var i = 0; i < Side * Side; i++) texture.Pixels[i] = (Rgba)(i % Side < Rim ? red : green);
        texture.Upload();
        var canvas = new Box("canvas");
        canvas.Add<Engine.Canvas>();
        var image = new Box("button", canvas) { Grow = new(300, 40) }.Add<Image>();
        // Borders of 16 above and below leave 8 of the 40 points for the 64 rows between them.
        // Shrinking those rows eightfold must not blur the 4 red columns sideways: one pixel into
        // the red is still pure red, and 8 pixels on, past the rim, is pure green.
        image.Sprite = new(texture, new(0, 0, Side, Side), new(0.5f)) { Border = new(16) };
        image.Fill = Engine.Fill.Sliced;

        var pixels = stand.Phone.Window.Look().Pixels;
        var row = pixels.Slice(Screen.Height / 2 * Screen.Width, Screen.Width).ToArray();
        var first = Array.FindIndex(row, pixel => pixel.R > 200);
        Assert.Equal((Rgba)red, row[first + 1]);
        Assert.Equal((Rgba)green, row[first + 2 * Rim]);
    }

    /// <summary>
    /// Paints the same scene with and without skipping and gives the worst pixel's difference,
    /// summed over red, green and blue. Forget makes the second Look paint anew instead of keeping
    /// the first picture, and SkipsHidden must go back to true, as it is shared by all stands.
    /// </summary>
    static int GreatestErrorOfSkipping(Stand stand)
    {
        var skipped = stand.Phone.Window.Look().Pixels.ToArray();
        PaintList.SkipsHidden = false;
        stand.Phone.Window.Forget();
        var whole = stand.Phone.Window.Look().Pixels.ToArray();
        PaintList.SkipsHidden = true;
        return skipped.Zip(whole, (a, b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B)).Max();
    }

    /// <summary>
    /// Each step lets a stronger rule overturn the one before: the later sprite wins a tie, a place
    /// only 0.000002 nearer beats that, Order beats depth, and a layer beats Order. A layer that
    /// was never set doesn't rise above "Pot".
    /// </summary>
    [Fact]
    public void Layers_come_before_orders_before_depth_before_the_tree()
    {
        SortLayers.Set(["", "Pot"]);
        var first = Stand.Show(red);
        var second = Stand.Show(green);
        Assert.Equal((Rgba)green, stand.See());

        first.Node.Position = new(0, 0, -0.000002f);
        Assert.Equal((Rgba)red, stand.See());

        second.Order = 1;
        Assert.Equal((Rgba)green, stand.See());

        first.SortLayer = "Pot";
        Assert.Equal((Rgba)red, stand.See());

        second.SortLayer = "unheard of";
        Assert.Equal((Rgba)red, stand.See());
    }

    [Fact]
    public void A_camera_paints_what_lies_between_its_planes_and_in_layers_it_does_not_hide()
    {
        stand.Camera.Near = -2;
        stand.Camera.Far = 11;
        stand.Camera.Hides = ["Secret"];
        stand.Camera.Clear = blue;
        // From z -5 the far plane at 11 stands at z 6, so 6 is still painted and 6.01 is not.
        stand.Camera.Node.Position = new(0, 0, -5);

        var sprite = Stand.Show(red, new(0, 0, 6));
        Assert.Equal((Rgba)red, stand.See());

        sprite.Node.Position = new(0, 0, 6.01f);
        Assert.Equal((Rgba)blue, stand.See());

        sprite.Node.Position = default;
        sprite.Node.Layer = "Secret";
        Assert.Equal((Rgba)blue, stand.See());
    }

    [Fact]
    public void Later_cameras_paint_over_earlier_ones_of_their_depth()
    {
        var over = new Node("over").Add<Camera>();
        over.Clear = green;
        Assert.Equal((Rgba)green, stand.See());

        over.Depth = -1;
        stand.Camera.Clear = red;
        Assert.Equal((Rgba)red, stand.See());
        Assert.Same(stand.Camera, Camera.Main);

        stand.Camera.Enabled = false;
        Assert.Same(over, Camera.Main);
    }

    [Fact]
    public void A_bone_sprite_stands_where_its_bone_stands()
    {
        var hidden = new Node("items") { Position = new(50, 50, 0) };
        var bone = new Node("bone", hidden);
        var sprite = new Node("mesh", hidden).Add<BoneSprite>();
        sprite.Sprite = Stand.Plain(red);
        sprite.Bone = bone;
        // The sprite's own place acts as an offset from its bone: it shows at x 1 once the bone
        // hangs under the body, and at -1 when the body turns half round. Its own node still
        // decides whether it is shown, so switching off "items" hides it though the bone stays
        // active.
        sprite.Node.Position = new(1, 0, 0);
        Assert.Equal(new Rgba(0, 0, 0), stand.See(1));

        var body = new Node("body");
        bone.SetParent(body);
        Assert.Equal((Rgba)red, stand.See(1));

        body.Angles = new(0, 180, 0);
        Assert.Equal((Rgba)red, stand.See(-1));

        hidden.Active = false;
        Assert.Equal(new Rgba(0, 0, 0), stand.See(-1));
    }

    [Fact]
    public void Recoloured_sprites_mix_their_colours_by_weight()
    {
        var (picture, weights) = (new Texture(4, 1), new Texture(4, 1));
        new Rgba[] { new(0, 0, 0), new(0, 0, 0), new(100, 100, 100), new(0, 0, 0, 128) }.CopyTo(picture.Pixels);
        // Weights are scaled by alpha like premultiplied colour: in the last pixel 128 at alpha
        // 128 means all of the first key. There 156 becomes 156 * 128 / 255 = 78 and reads back as
        // 78 * 255 / 128 = 155, one lost to rounding. In the third pixel a third colour of 200
        // adds 200 * 127 / 255, about 100, to the green of 100.
        new Rgba[] { new(255, 0, 0), new(0, 255, 0), new(0, 0, 127), new(128, 0, 0) }.CopyTo(weights.Pixels);
        var sprite = new Sprite(picture, new(0, 0, 4, 1), default)
        {
            Weights = weights,
            Keys = new(new(156, 156, 156), new(80, 80, 80), new(0, 0, 0)),
        };

        Assert.Equal([new(156, 156, 156), new(80, 80, 80), new(100, 100, 100), new(155, 155, 155, 128)], Pixels(sprite.In(default)));
        // A colour that isn't given falls back to its key, so the second pixel stays 80.
        Assert.Equal([new(200, 0, 0), new(80, 80, 80), new(100, 200, 100), new(199, 0, 0, 128)],
            Pixels(sprite.In(new(new(200, 0, 0), Third: new(0, 200, 0)))));
        Assert.Same(sprite.In(new(new(200, 0, 0))), sprite.In(new(new(200, 0, 0))));

        static Rgba[] Pixels(Sprite copy)
        {
            ColorPage.Finish();
            var all = copy.Texture.Gpu!.Read();
            return [.. Enumerable.Range(0, 4).Select(x => all[(int)copy.Area.Y * copy.Texture.Width + (int)copy.Area.X + x])];
        }
    }

    [Fact]
    public void Colour_pages_are_given_back_though_something_on_each_stays_in_sight()
    {
        Sprite large = Recolourable(1000), small = Recolourable(4);
        for (byte shade = 0; shade < 24; shade++)
        {
            // Each large copy is used in one round only, while every small one made so far is
            // asked for again in each round. The small ones must not keep the pages of all 24
            // rounds alive, so at most 3 are left.
            large.In(new(new(shade, 0, 0)));
            for (byte earlier = 0; earlier <= shade; earlier++) small.In(new(new(earlier, 0, 0)));
            Painting.Frame();
        }
        Assert.InRange(ColorPage.Count, 1, 3);

        // Nothing is asked for during these frames, so all pages go; asking again must then still
        // give a usable copy.
        for (var frame = 0; frame < 700; frame++) Painting.Frame();
        Assert.Equal(0, ColorPage.Count);
        Assert.False(small.In(new(new(0, 0, 0))).Missing);
    }

    [Fact]
    public void Recoloured_sprites_that_stay_in_sight_keep_their_pages_however_badly_they_fill_them()
    {
        var sprite = Recolourable(1010);
        var first = InAllShades();
        Painting.Frame();
        InAllShades();
        Painting.Frame();
        // The lists are compared sprite by sprite: copies asked for in each frame must not be
        // replaced by new ones.
        Assert.Equal(first, InAllShades());

        List<Sprite> InAllShades() => [.. Enumerable.Range(0, 12).Select(shade => sprite.In(new(new((byte)shade, 0, 0))))];
    }

    static Sprite Recolourable(int side) => new(new(side, side), new(0, 0, side, side), default) { Weights = new(side, side) };

    [Fact]
    public void What_is_destroyed_paints_nothing()
    {
        var sprite = Stand.Show(red);
        Assert.Equal((Rgba)red, stand.See());

        sprite.Sprite!.Texture.Destroy();
        Assert.Equal(new Rgba(0, 0, 0), stand.See());
    }

    sealed class Broken : Drawable
    {
        internal override void Paint(IPainter painter, in Matrix3x2 at, float alpha)
        {
            // Throws with its clip still open, so it leaves unfinished painting behind as well as
            // an exception.
            painter.Clip(at, new(0, 0, 1, 1), 0);
            throw new InvalidOperationException("oops");
        }
    }

    [Fact]
    public void One_that_fails_leaves_the_rest_of_its_canvas_to_be_seen()
    {
        var canvas = new Box("canvas").Add<global::Engine.Canvas>().Node;
        new Box("broken", canvas) { Grow = new(100, 100) }.Add<Broken>();
        new Box("next", canvas) { Grow = new(100, 100) }.Add<Image>().Color = green;
        Assert.Equal((Rgba)green, stand.See());
    }

    [Fact]
    public void Pixels_written_later_show_after_their_upload()
    {
        var texture = Stand.Show(red).Sprite!.Texture;
        // This look paints the red first, so the new pixels have to replace ones already shown.
        stand.See();
        texture.Pixels.Fill((Rgba)green);
        texture.Upload();
        Assert.Equal((Rgba)green, stand.See());
    }

    [Fact]
    public void What_lies_behind_an_opaque_picture_of_the_whole_screen_is_not_painted()
    {
        var list = new PaintList();
        var (wall, hole) = (Stand.Plain(blue).Texture, Stand.Plain(blue with { A = 0.99f }).Texture);
        // The small picture is recorded first and drops out only if the one over it is opaque in
        // both texture and tint: a texture alpha of 0.99 or a tint of 0.5 keeps two batches. Begin
        // starts the list afresh, so the counts don't add up across calls.
        Assert.Equal(2, Batches(hole, Color.White));
        Assert.Equal(2, Batches(wall, Color.White with { A = 0.5f }));
        Assert.Equal(1, Batches(wall, Color.White));

        int Batches(Texture over, Color tint)
        {
            _ = over.Gpu;
            list.Begin(new(0, 0, 100, 100));
            list.Sprite(Matrix3x2.Identity, Texture.White, new(1, 1, 2, 2), new(10, 10, 20, 20), Look.Plain);
            list.Sprite(Matrix3x2.Identity, over, new(0, 0, 100, 100), new(0, 0, 100, 100), new(tint));
            return list.Batches;
        }
    }

    [Fact]
    public void A_panel_at_the_bottom_edge_hides_only_what_lies_behind_it()
    {
        Stand.Show(red).Node.Scale = new(20);
        // At scale 20 the panel runs from y -20 to 0, so its top edge crosses the middle of the
        // screen: one point above, at 0.01, the red still shows.
        var panel = Stand.Show(blue, new(0, -10, 0));
        panel.Node.Scale = new(20);
        panel.Order = 1;
        Stand.Show(green, new(0, -2, 0)).Order = 2;

        Assert.Equal((Rgba)red, stand.See(0, 0.01f));
        Assert.Equal((Rgba)blue, stand.See(0, -0.01f));
        Assert.Equal((Rgba)green, stand.See(0, -2));
    }

    [Fact]
    public void What_lies_behind_a_plain_ground_of_the_whole_screen_is_not_painted()
    {
        var list = new PaintList();
        var screen = new Rect(0, 0, 100, 100);
        list.Begin(screen);
        list.Sprite(Matrix3x2.Identity, Stand.Plain(red).Texture, screen, new(10, 10, 20, 20), Look.Plain);
        Assert.Equal(1, list.Batches);

        ImageMesh.Plain(list, Matrix3x2.Identity, screen, default, amount: 1, new(blue));

        Assert.Equal(1, list.Batches);
    }

    [Fact]
    public void Far_from_the_middle_of_the_world_pictures_stay_exact()
    {
        var place = new Node("place");
        stand.Camera.Node.SetParent(place);
        for (var i = 0; i < 20; i++)
            Stand.Show(new(i / 20f, 1, 0), new(i * 0.137f - 2, i * 0.0313f, 0), place).Node.Angles = new(0, 0, i * 7);
        var near = stand.Phone.Window.Look();

        // At 20000 floats are about 0.002 units apart, a fifth of a point, so adding up world
        // places in floats would shift the pictures. Camera and sprites move together here, and
        // the picture must match to the pixel.
        place.Position = new(20000, 20000, 0);
        Assert.True(near.Pixels.SequenceEqual(stand.Phone.Window.Look().Pixels));
    }
}
