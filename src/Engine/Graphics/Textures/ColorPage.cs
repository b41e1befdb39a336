namespace Engine;

/// <summary>
/// An atlas page that recoloured sprites share. Workers paint them; the frame waits for them, so nothing flashes in wrong colours.
/// </summary>
sealed class ColorPage
{
    const int Size = 2048, Edge = 8, Grid = 16;  // whole blocks of the grid keep the mipmaps from bleeding

    /// <summary>More pages than these stay only while what is in sight needs them.</summary>
    const int Kept = 2;

    /// <summary>The share of a page that sprites of any sizes fill before it has no room.</summary>
    const float SureFill = 0.25f;

    /// <summary>Frames out of sight after which a page is freed.</summary>
    const int IdleFrames = 600;

    static readonly List<ColorPage> pages = [];
    static readonly List<(Sprite Copy, Task<PixelLevels> Work)> pending = [];

    readonly List<(int Top, int Height, int Used)> shelves = [];
    readonly List<Sprite> sprites = [];
    readonly Texture texture;
    readonly int size;
    long used;

    ColorPage(int size)
    {
        this.size = size;
        texture = new(size, size, new GpuTexture(size, size, mipmapped: true));
    }

    public static Sprite Paint(Sprite sprite, in Recolor colors)
    {
        int width = Whole(sprite.Area.Width), height = Whole(sprite.Area.Height);
        var (page, x, y) = Place(width, height);
        var copy = new Sprite(page.texture, new(x + Edge, y + Edge, sprite.Area.Width, sprite.Area.Height), sprite.Pivot)
        {
            Name = sprite.Name,
            Border = sprite.Border,
            Margin = sprite.Margin,
            Density = sprite.Density,
            Clear = Edge,
            Page = page,
        };
        page.sprites.Add(copy);

        var picture = sprite.Texture.Lend();
        var weights = sprite.Weights!.Lend();
        var area = sprite.Area;
        var keys = sprite.Keys;
        var stride = sprite.Texture.Width;
        var wanted = new Recolor(colors.First ?? keys.First, colors.Second ?? keys.Second, colors.Third ?? keys.Third);
        pending.Add((copy, Task.Run(() => Mix(picture(), weights(), stride, area, wanted, width, height))));
        return copy;
    }

    /// <summary>Waits for what is being recoloured and uploads it to the GPU.</summary>
    public static void Finish()
    {
        foreach (var (copy, work) in pending)
        {
            var levels = work.GetAwaiter().GetResult();
            copy.Page!.texture.Gpu!.Fill((int)copy.Area.X - Edge, (int)copy.Area.Y - Edge, levels);
            levels.Free();
        }
        pending.Clear();
    }

    public static int Count => pages.Count;

    /// <summary>Frees at most one page, between two frames. Its sprites that are still visible are painted again on another.</summary>
    public static void Trim()
    {
        ColorPage? emptiest = null;
        var (least, all) = (float.MaxValue, 0f);
        foreach (var page in pages)
        {
            if (page.used < Gpu.Frames - IdleFrames)
            {
                page.Free();
                return;
            }

            // The newest page is the one that has room.
            var inSight = pages.Count > Kept ? page.AreaInSight() : 0;
            all += inSight;
            if (inSight < least && page != pages[^1])
            {
                emptiest = page;
                least = inSight;
            }
        }
        if (pages.Count > Kept && all < (pages.Count - 1) * SureFill * Size * Size) emptiest!.Free();
    }

    public void Use(Sprite copy) => used = copy.Used = Gpu.Frames;

    static (ColorPage Page, int X, int Y) Place(int width, int height)
    {
        foreach (var page in pages)
            if (page.Fit(width, height) is var (x, y)) return (page, x, y);

        pages.Add(new(Math.Max(Size, Math.Max(width, height))));
        var at = pages[^1].Fit(width, height)!.Value;
        return (pages[^1], at.X, at.Y);
    }

    float AreaInSight()
    {
        var area = 0f;
        foreach (var sprite in sprites)
            if (sprite.Used >= Gpu.Frames - 1) area += Whole(sprite.Area.Width) * Whole(sprite.Area.Height);
        return area;
    }

    static int Whole(float length) => ((int)MathF.Ceiling(length) + 2 * Edge + Grid - 1) / Grid * Grid;

    (int X, int Y)? Fit(int width, int height)
    {
        var top = 0;
        for (var i = 0; i < shelves.Count; i++)
        {
            var shelf = shelves[i];
            top = shelf.Top + shelf.Height;
            if (height > shelf.Height || height < shelf.Height / 2 || shelf.Used + width > size) continue;

            shelves[i] = shelf with { Used = shelf.Used + width };
            return (shelf.Used, shelf.Top);
        }
        if (top + height > size || width > size) return null;

        shelves.Add((top, height, width));
        return (0, top);
    }

    void Free()
    {
        Finish();
        foreach (var sprite in sprites) sprite.Destroy();
        texture.Destroy();
        pages.Remove(this);
    }

    /// <summary>Adds each colour by its weight to the picture, whose keys are black.</summary>
    static PixelLevels Mix(Rgba[] picture, Rgba[] weights, int stride, Rect area, Recolor colors, int width, int height)
    {
        var levels = PixelLevels.Clear(width, height, out var mixed);
        Vector4 first = Premultiplied(colors.First), second = Premultiplied(colors.Second), third = Premultiplied(colors.Third);
        for (var y = 0; y < (int)area.Height; y++)
        {
            var from = ((int)area.Y + y) * stride + (int)area.X;
            var to = mixed.Slice((y + Edge) * width + Edge, (int)area.Width);
            for (var x = 0; x < to.Length; x++)
            {
                Rgba c = picture[from + x], w = weights[from + x];
                if (c.A == 0) continue;

                var sum = new Vector4(c.R, c.G, c.B, 255) * (c.A / 255f) + first * w.R + second * w.G + third * w.B;
                sum = Vector4.Clamp(sum, Vector4.Zero, new(255)) + new Vector4(0.5f);
                to[x] = new((byte)sum.X, (byte)sum.Y, (byte)sum.Z, (byte)sum.W);
            }
        }
        return levels.Shrink();
    }

    /// <summary>The alpha says what must be taken away from the opaque picture.</summary>
    static Vector4 Premultiplied(Rgba? color)
    {
        if (color is not { } c) return default;

        var alpha = c.A / 255f;
        return new(c.R / 255f * alpha, c.G / 255f * alpha, c.B / 255f * alpha, alpha - 1);
    }
}
