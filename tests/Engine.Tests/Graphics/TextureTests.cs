/*
 * Drives a headless stand to see when textures give up their pixels under a tight budget and how
 * they return, then checks sprite files and softened copies. Texture.Budget and Texture.Bytes are
 * static and shared by whatever runs in the process. So each test remembers the budget before its
 * body starts, lowers it only once its pictures have been shown, and puts it back in Dispose.
 */
namespace Engine.Tests.Graphics;

public sealed class TextureTests : IDisposable
{
    readonly Stand stand = new();
    /// <summary>
    /// xUnit makes a new instance for each test, so this reads the budget before the test body can
    /// change it.
    /// </summary>
    readonly long budget = Texture.Budget;

    public void Dispose()
    {
        Texture.Budget = budget;
        stand.Dispose();
    }

    [Fact]
    public void When_memory_is_short_what_is_out_of_sight_gives_up_its_pixels_and_comes_back_the_same()
    {
        Rgba green = new(10, 200, 30);
        var texture = Texture.Decode(Stand.Plain(green, size: 512).Texture.ToPng())!;
        var shown = Stand.Show(green);
        shown.Sprite = new(texture, new(0, 0, 512, 512), new(0.5f));
        stand.Phone.Paints = true;
        // With a budget of 0 any amount is too much, so only being in sight still keeps a texture.
        Texture.Budget = 0;
        stand.Phone.Run(1);
        var inSight = Texture.Bytes;

        shown.Node.Active = false;
        stand.Phone.Run(1);
        // 512 × 512 pixels of 4 bytes are 1,048,576 bytes. Others may go in the same run, hence
        // "at least".
        Assert.True(inSight - Texture.Bytes >= 512 * 512 * 4);

        shown.Node.Active = true;
        Assert.Equal(green, stand.See());
    }

    [Fact]
    public void When_memory_is_short_what_a_page_has_hidden_for_long_gives_up_its_pixels_until_the_page_goes()
    {
        Rgba green = new(10, 200, 30);
        var texture = Texture.Decode(Stand.Plain(green, size: 512).Texture.ToPng())!;
        Stand.Show(green).Sprite = new(texture, new(0, 0, 512, 512), new(0.5f));
        stand.Phone.Paints = true;
        stand.Phone.Step();
        Texture.Budget = 0;

        var page = new Box("canvas").Add<global::Engine.Canvas>().Node;
        // The page fills the screen over a sprite whose node stays active, so it is covered and
        // not switched off.
        new Box("page", page) { Grow = new(Screen.Width, Screen.Height) }.Add<Image>();
        stand.Phone.Run(5);
        // Still there after Run(5) and gone after Run(6) more, so the wait ends somewhere between
        // 5 and 11.
        Assert.True(texture.Uploaded);
        stand.Phone.Run(6);
        Assert.False(texture.Uploaded);

        page.Active = false;
        Assert.Equal(green, stand.See());
    }

    [Fact]
    public void Pixels_that_others_are_mixed_from_come_back_after_the_collector_took_them()
    {
        Rgba green = new(10, 200, 30);
        var file = Stand.Plain(green).Texture.ToPng();
        var reads = 0;
        var texture = Texture.Open(Read, isMixed: true)!;
        // Opening may read the file too, so counting starts after it.
        reads = 0;

        // A worker's stack may still hold what it decoded last.
        for (var i = 0; i < 20 && reads < 2; i++)
        {
            // What is lent isn't kept in a local, as a reference held here would keep the pixels
            // from the collector.
            Assert.Equal(green, texture.Lend()()[0]);
            GC.Collect();
        }
        // One read decodes the pixels and the second shows they were collected and decoded again;
        // the loop gives that 20 tries.
        Assert.Equal(2, reads);

        ReadOnlyMemory<byte> Read(int most)
        {
            reads++;
            return file;
        }
    }

    [Fact]
    public void Before_a_cover_is_lifted_the_pictures_behind_it_are_decoded_and_uploaded()
    {
        var file = Stand.Plain(Color.White, size: 512).Texture.ToPng();
        var canvas = new Box("canvas").Add<global::Engine.Canvas>().Node;
        new Box("cover", canvas) { Grow = new(Screen.Width, Screen.Height) }.Add<Image>();
        stand.Phone.Paints = true;
        stand.Phone.Step();
        var texture = Texture.Open(_ => file)!;
        Stand.Show(Color.White).Sprite = new(texture, new(0, 0, 512, 512), new(0.5f));

        // Asked for only after the sprite is set, so that its picture is among those waited for.
        var ready = Wait.Pictures();
        Assert.True(stand.Phone.Until(() => ready.IsCompleted));
        Assert.True(texture.Uploaded);
    }

    [Fact]
    public void When_a_cover_hides_all_what_woke_first_stays_as_most_screens_share_it()
    {
        var file = Stand.Plain(Color.White, size: 512).Texture.ToPng();
        var textures = Array.ConvertAll([0, 1], _ => Texture.Open(_ => file)!);
        var shown = Array.ConvertAll(textures, _ => Stand.Show(Color.White));
        stand.Phone.Paints = true;
        // One sprite per step, so that the first texture wakes before the second.
        for (var i = 0; i < 2; i++)
        {
            shown[i].Sprite = new(textures[i], new(0, 0, 512, 512), new(0.5f));
            stand.Phone.Step();
        }
        foreach (var one in shown) one.Node.Active = false;
        stand.Phone.Run(1);

        // What other tests have left goes first, however much it is.
        Texture.Budget = Texture.Bytes;
        // Each round takes off 524,288 bytes, half of one 512 × 512 texture, so that one can go
        // without the other having to follow.
        while (Texture.Budget > 0 && Array.TrueForAll(textures, one => one.Uploaded))
        {
            Texture.Budget -= 1 << 19;
            stand.Phone.Step();
        }
        Assert.Equal([true, false], Array.ConvertAll(textures, one => one.Uploaded));
    }

    [Fact]
    public void A_sprite_is_written_as_a_file_without_the_rest_of_its_page()
    {
        var page = new Texture(1024, 1024);
        // Row 5, column 3. The sprite covers columns 3 to 4 and rows 4 to 5, so this is the third
        // of its four pixels.
        page.Pixels[5 * 1024 + 3] = new(10, 200, 30);
        page.Upload();
        var texture = Texture.Decode(page.ToPng())!;
        var sprite = new Sprite(texture, new(3, 4, 2, 2), new(0.5f));
        // Read before the measuring starts, so that what it allocates isn't counted.
        _ = texture.Gpu;

        var before = GC.GetAllocatedBytesForCurrentThread();
        var file = sprite.ToPng();

        // The whole page would take 1024 × 1024 × 4 bytes, four times this limit.
        Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 1 << 20);
        Assert.Equal([default, default, new(10, 200, 30), default], Texture.Decode(file)!.Pixels.ToArray());
    }

    [Fact]
    public void A_softened_copy_is_grey_and_has_no_sharp_edge()
    {
        var texture = new Texture(64, 64);
        for (var i = 0; i < texture.Pixels.Length; i++) texture.Pixels[i] = i % 64 < 32 ? new(255, 0, 0) : new(255, 255, 255);

        // The first 16 pixels are read as one row at a quarter of the width, so the edge at column
        // 32 falls between 7 and 8.
        var row = texture.Softened().Pixels[..16].ToArray();

        Assert.All(row, pixel => Assert.True(pixel.R == pixel.G && pixel.G == pixel.B && pixel.A == 255, $"{pixel}"));
        // With a sharp edge the pixels 0 and 7 would be equal, and so would 8 and 15.
        Assert.True(row[0].R < row[7].R && row[7].R < row[8].R && row[8].R < row[15].R);
    }
}
