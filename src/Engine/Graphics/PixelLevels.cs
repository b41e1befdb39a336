namespace Engine;

/// <summary>A picture with premultiplied alpha and its smaller copies, each half as large as the one before.</summary>
sealed class PixelLevels
{
    readonly Rgba[][] levels;

    PixelLevels(int width, int height, Rgba[][] levels) => (Width, Height, this.levels) = (width, height, levels);

    public int Width { get; }
    public int Height { get; }
    public int Count => levels.Length;
    public ReadOnlySpan<Rgba> this[int level] => levels[level];

    public static PixelLevels FromStraight(ReadOnlySpan<Rgba> pixels, int width, int height)
    {
        var first = GC.AllocateUninitializedArray<Rgba>(width * height);
        for (var i = 0; i < first.Length; i++) first[i] = Multiply(pixels[i]);
        return FromPremultiplied(first, width, height);
    }

    public static PixelLevels FromPremultiplied(Rgba[] first, int width, int height)
    {
        var levels = new Rgba[BitOperations.Log2((uint)Math.Max(width, height)) + 1][];
        levels[0] = first;
        for (var i = 1; i < levels.Length; i++) levels[i] = Half(levels[i - 1], Math.Max(width >> i - 1, 1), Math.Max(height >> i - 1, 1));
        return new(width, height, levels);
    }

    static Rgba Multiply(Rgba c) => c.A switch
    {
        255 => c,
        0 => default,
        var a => new(Part(c.R, a), Part(c.G, a), Part(c.B, a), a),
    };

    static byte Part(int part, int alpha)
    {
        var x = part * alpha + 128;
        return (byte)(x + (x >> 8) >> 8);
    }

    static Rgba[] Half(Rgba[] from, int width, int height)
    {
        int w = Math.Max(width / 2, 1), h = Math.Max(height / 2, 1), right = width > 1 ? 1 : 0;
        var to = GC.AllocateUninitializedArray<Rgba>(w * h);
        for (var y = 0; y < h; y++)
        {
            var upper = from.AsSpan(2 * y * width, width);
            var lower = height > 1 ? from.AsSpan((2 * y + 1) * width, width) : upper;
            var row = to.AsSpan(y * w, w);
            for (var x = 0; x < row.Length; x++)
            {
                Rgba a = upper[2 * x], b = upper[2 * x + right], c = lower[2 * x], d = lower[2 * x + right];
                row[x] = new((byte)(a.R + b.R + c.R + d.R + 2 >> 2), (byte)(a.G + b.G + c.G + d.G + 2 >> 2),
                    (byte)(a.B + b.B + c.B + d.B + 2 >> 2), (byte)(a.A + b.A + c.A + d.A + 2 >> 2));
            }
        }
        return to;
    }
}
