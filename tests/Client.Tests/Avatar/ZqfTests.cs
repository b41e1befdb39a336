/*
 * Writes small ZQF animations in memory, plays them with ZqfObjMovieClip and checks the pixels
 * that come out. Square, Still and Tween build the content, Play turns it into a running clip
 * named "main", and See reads one pixel counted from the middle of the picture. Body unpacks what
 * ZqfWriter wrote, so that a test can change the content and Pack it again behind a valid header.
 * The constructor sets up the camera and collects log lines, by which the tests for damaged data
 * tell why something was refused.
 */
namespace Client.Tests.Avatar;

using System.IO.Compression;
using System.Numerics;
using ContentBuilder.Vectors;
using Engine;
using Varnel.Ostrel.Avatar.Zqf;
using static ContentBuilder.Vectors.ZqfWriter;
using Layer = ContentBuilder.Vectors.ZqfWriter.Layer;

/// <summary>The camera shows one pixel of the file as one pixel of a picture of 200 × 200, with the file's 0 in its middle.</summary>
public sealed class ZqfTests : IDisposable
{
    static readonly Rgba Red = new(255, 0, 0), Blue = new(0, 0, 255);

    readonly Headless phone = Headless.Start();
    readonly RenderTarget picture = RenderTarget.Rent(200, 200);
    readonly List<string> log = [];

    public ZqfTests()
    {
        var camera = new Node("camera").Add<Camera>();
        camera.Size = 1;
        camera.Target = picture;
        // The event belongs to the Log type and outlives this instance, so Dispose has to take the
        // handler off again, or later messages would still land in this list.
        Log.Written += log.Add;
    }

    public void Dispose()
    {
        Log.Written -= log.Add;
        picture.Return();
        phone.Dispose();
    }

    /// <summary>
    /// The square covers -10 to 10 both ways and consists of two triangles that share a diagonal.
    /// </summary>
    static Drawn Square(Rgba color) =>
        new(new Contour(color, [new(-10, -10), new(10, -10), new(10, 10), new(-10, 10)], [0, 1, 2, 0, 2, 3]));

    static Layer Still(params Item[] items) => new("still", new Frame(0, Tweens: false, items));

    /// <summary>
    /// The second key frame only marks the end of the way, so it does not tween itself.
    /// </summary>
    static Layer Tween(Item from, Item to) => new("tween", new Frame(0, Tweens: true, from), new Frame(1000, Tweens: false, to));

    static ZqfObjMovieClip Play(ZqfWriter file, Func<string, Texture?>? getTexture = null) =>
        ZqfObjMovieClip.Create("main", new ZqfObjectReader("art/test.zqf", file.ToArray()), textureIndex: 2, getTexture);

    static byte[] Body(ZqfWriter writer)
    {
        var file = writer.ToArray();
        // The header is 13 bytes long and holds the unpacked length of the body at offset 5; a
        // zlib stream follows. ReadExactly throws if the stream yields less than that.
        var body = new byte[BitConverter.ToInt32(file, 5)];
        new ZLibStream(new MemoryStream(file[13..]), CompressionMode.Decompress).ReadExactly(body);
        return body;
    }

    /// <summary>
    /// Y counts downwards and both values run from -100 to 99: (0, 0) is pixel 100 * 200 + 100 =
    /// 20100.
    /// </summary>
    Rgba See(int x, int y) => picture.Read().Pixels[(100 + y) * 200 + 100 + x];

    [Theory]
    [InlineData(102)]
    [InlineData(104)]
    public void A_nested_symbol_tweens_its_place_and_its_alpha_and_starts_again(short version)
    {
        var player = Play(new ZqfWriter(version).AddClip("dot", 0, Still(Square(Red)))
            .AddClip("main", 1000, Tween(new Instance("dot"), new Instance("dot", Alpha: 0) { Position = new(80, 40) })));

        // 7.5 seconds are seven rounds of one second and a half. The dot is then at (40, 20) with
        // half its alpha, so the middle is empty.
        player.UpdateClip(7.5f);
        Assert.Equal(0, See(0, 0).A);
        Assert.InRange(See(40, 20).A, 126, 130);

        // This goes on to about 8.08 seconds, early in the ninth round, where the dot has moved by
        // some 6 pixels and covers the middle again.
        phone.Run(0.58);
        Assert.Equal(255, See(0, 0).R);
        Assert.Equal(0, phone.Garbage());
    }

    [Fact]
    public void A_turn_takes_the_shorter_way_about_the_transformation_point()
    {
        var arm = Square(Red) with { TransformPoint = new(0, 50) };
        var player = Play(new ZqfWriter().AddClip("main", 1000, Tween(arm with { Angle = 100 }, arm with { Angle = -80 })));

        player.UpdateClip(0.5f);

        Assert.Equal(Red, See(50, 50));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_first_layer_lies_in_front_only_when_the_symbol_is_animated(bool animated)
    {
        // The tween from blue to the same blue moves nothing; it is there to make the symbol
        // animated.
        Play(new ZqfWriter().AddClip("main", 1000, Still(Square(Red)), animated ? Tween(Square(Blue), Square(Blue)) : Still(Square(Blue))));

        Assert.Equal(animated ? Red : Blue, See(0, 0));
    }

    /// <summary>
    /// The curve bends towards (0, -80) and crosses the middle line at half of that, -40. A convex
    /// triangle fills the side of -20, a concave one the side of -60.
    /// </summary>
    [Theory]
    [InlineData(3, 0, -20, -60)]
    [InlineData(0, 3, -60, -20)]
    public void A_curve_triangle_is_filled_on_one_side_of_its_curve(int convex, int concave, int filled, int empty)
    {
        Play(new ZqfWriter().AddClip("main", 0,
            Still(new Drawn(new Contour(Red, [new(-80, 0), new(0, -80), new(80, 0)], [0, 1, 2], convex, concave)))));

        Assert.Equal(Red, See(0, filled));
        Assert.Equal(0, See(0, empty).A);
    }

    [Fact]
    public void Outlines_are_smooth_and_keep_their_area_without_seams_inside()
    {
        Play(new ZqfWriter().AddClip("main", 0, Still(Square(Red) with { Angle = 20, Scale = new(3) })));

        var alphas = picture.Read().Pixels.ToArray().Select(pixel => pixel.A).ToList();
        // The square is 60 wide, so its outline is 240 long and its area 3600. A seam along the
        // inner diagonal, about 85 long, would add half-covered pixels here and take area from the
        // sum below.
        Assert.InRange(alphas.Count(alpha => alpha is > 0 and < 255), 200, 280);
        Assert.InRange(alphas.Sum(alpha => alpha / 255.0), 3590, 3610);
    }

    [Theory]
    [InlineData(false, 5, 25, 35, 5)]
    [InlineData(true, 25, 5, 5, 35)]
    public void A_bitmap_is_cut_from_its_variant_of_the_page(bool rotated, int redX, int redY, int blueX, int blueY)
    {
        var page = new Texture(64, 64);
        // The left 20 columns of the page are red. Of the cut of 40 by 30, the rotated case shows
        // page columns as rows, so red lies at the top instead of on the left.
        for (var i = 0; i < page.Pixels.Length; i++) page.Pixels[i] = i % 64 < 20 ? Red : Blue;
        var file = new ZqfWriter().AddImage("Bitmap_1", "page_0_0.png", new(0, 0, 40, 30), new(64, 64), rotated)
            .AddClip("main", 0, Still(new Instance("Bitmap_1", ZqfObjectDef.ITEM_TYPES.ITEM_BITMAP)));

        // The texture index of 2 replaces the last number of page_0_0, and the folder comes from
        // the name given to the reader.
        Play(file, path => path == "art/page_0_2.png" ? page : null);

        Assert.Equal(Red, See(redX, redY));
        Assert.Equal(Blue, See(blueX, blueY));
    }

    // The style, two colours, two stops, focal point, linear flag, overflow; or the style, clipped flag and path.
    [Theory]
    [InlineData("01 02 FF0000FF 0000FFFF 02 00FF 0000 00 01", true)]
    [InlineData("02 02 FF0000FF 0000FFFF 02 00FF 8000 01 00", true)]
    [InlineData("03 02 FF0000FF 0000FFFF 02 00FF 0000 00 02", true)]
    [InlineData("04 01 0100 61", false)]
    public void A_gradient_or_bitmap_fill_is_read_to_its_end_but_not_drawn(string head, bool hasMatrix)
    {
        byte[] fill = [.. Convert.FromHexString(head.Replace(" ", "")), .. new byte[hasMatrix ? 24 : 0]];
        var isInner = fill[0] == (byte)ZqfObjectDef.FILL_TYPES.FILL_INNER_RADIALGRADIENT;
        var wide = new Contour(Blue, [new(-90, -90), new(90, -90), new(0, 90)], isInner ? [] : [0, 1, 2]);
        var body = Body(new ZqfWriter().AddClip("main", 0, Still(new Drawn(wide, Square(Red).Contours[0])))).ToList();
        byte[] solidBlue = [0, 0xFF, 0, 0, 0xFF];
        // The wide contour is written with a plain blue fill, which is found by its style byte and
        // colour and then replaced by the fill under test. The red square follows it in the data,
        // so it comes out right only if the reader stops at the fill's exact end.
        var at = body.ToArray().AsSpan().IndexOf(solidBlue);
        body.RemoveRange(at, solidBlue.Length);
        // The offset counts from where the blue fill was, so this has to happen before the new
        // fill is inserted.
        if (isInner) body.RemoveRange(at + 4 * 2 + 3 * 8 + 2, 2);  // It has no index list, which follows counts, points and colours.
        body.InsertRange(at, fill);

        ZqfObjMovieClip.Create("main", new ZqfObjectReader("fills", Pack([.. body])), textureIndex: 0);

        Assert.Equal(Red, See(0, 0));
        // This point lies inside the wide triangle but outside the square, so it would show a fill
        // that was drawn after all.
        Assert.Equal(0, See(0, -50).A);
    }

    [Theory]
    [InlineData("walk.zqa", false, false)]
    [InlineData("walk.zqa", true, true)]
    [InlineData("walk.zqf", false, true)]
    public void Action_data_leave_nested_symbols_out_unless_asked(string name, bool asked, bool drawn)
    {
        var file = new ZqfWriter().AddClip("dot", 0, Still(Square(Red))).AddClip("main", 0, Still(new Instance("dot")));

        // The reader gets the same bytes in all cases; the ending of the name and the switch
        // decide.
        ZqfObjMovieClip.Create("main", new ZqfObjectReader(name, file.ToArray()) { ReadInstanceOfAction = asked }, textureIndex: 0);

        Assert.Equal(drawn, See(0, 0) == Red);
    }

    [Fact]
    public void The_bounds_layer_is_hit_but_not_drawn()
    {
        var bounds = Square(Red) with { Bounds = new(-10, -50, 20, 50) };
        var player = Play(new ZqfWriter().AddClip("main", 0, Still(bounds) with { Name = "_display_rect" }));

        // File units are hundredths with Y down, while the point has Y up: 0.4 becomes -40, within
        // -50 to 0, and -0.05 becomes 5, just outside.
        Assert.True(player.IsPointIn(new(0, 0.4f)));
        Assert.False(player.IsPointIn(new(0, -0.05f)));
        Assert.Equal(0, See(0, 0).A);
    }

    /// <summary>
    /// Four bytes are overwritten at the given offset: the start of the header at 0, the unpacked
    /// length at 5, the stored length at 9, and at 15 the packed data behind the two bytes of the
    /// zlib header.
    /// </summary>
    [Theory]
    [InlineData(0, 0x5A5A5Au, "no ZQF header")]
    [InlineData(5, uint.MaxValue, "claims a body")]
    [InlineData(5, 8u, "longer than")]
    [InlineData(9, 1u, "stored bytes")]
    [InlineData(9, uint.MaxValue, "stored bytes")]
    [InlineData(15, uint.MaxValue, "refused")]
    public void A_damaged_header_is_refused_with_its_reason(int at, uint value, string reason)
    {
        var file = new ZqfWriter().AddClip("main", 0, Still(Square(Red))).ToArray();
        BitConverter.GetBytes(value).CopyTo(file, at);

        Assert.False(ZqfObjectReader.TryOpen("broken", file, out _));
        Assert.Contains(reason, Assert.Single(log));
    }

    [Fact]
    public void A_symbol_inside_itself_is_left_out_and_one_that_multiplies_without_end_is_refused()
    {
        Play(new ZqfWriter().AddClip("main", 0, Still(new Instance("main") { Position = new(50, 0) }, Square(Red))));
        Assert.Equal(Red, See(0, 0));
        Assert.Empty(log);

        var bomb = new ZqfWriter().AddClip("main", 0, Still(new Instance("0")));
        // Each of the twelve symbols holds ten of the next, which would make more than 10^11
        // nodes. None contains itself, so a check for loops alone would not stop it.
        for (var i = 0; i < 12; i++) bomb.AddClip($"{i}", 0, Still([.. Enumerable.Repeat(new Instance($"{i + 1}"), 10)]));
        Assert.Empty(Play(bomb).Clip!.Layers);
        Assert.Contains("nodes", Assert.Single(log));
    }

    [Fact]
    public void No_damage_to_the_body_breaks_the_player()
    {
        var body = Body(
            new ZqfWriter().AddClip("dot", 0, Still(Square(Red))).AddClip("main", 1000, Tween(new Instance("dot"), Square(Blue))));
        for (var at = 0; at < body.Length; at++)
        {
            // One byte at a time becomes 0xFF. Pack writes a matching header around it, so the
            // damage gets past the header checks to the code that reads the body.
            byte[] damaged = [.. body[..at], 0xFF, .. body[(at + 1)..]];
            if (!ZqfObjectReader.TryOpen("broken", Pack(damaged), out var reader)) continue;

            var player = ZqfObjMovieClip.Create("main", reader, textureIndex: 0);
            player.UpdateClip(0.5f);
            picture.Read();
            // The player is removed so that the next round draws nothing but its own.
            player.Node.Destroy();
        }
        // Refusing is fine and may be logged, but a line of another kind fails the test, as does
        // an exception in the loop.
        Assert.All(log, line => Assert.Contains("is refused", line));
    }
}
