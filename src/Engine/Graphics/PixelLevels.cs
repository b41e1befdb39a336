/*
 * Turns a picture into the chain of ever smaller copies, down to one pixel, whose colours are
 * multiplied by alpha. Straight pixels first pass through Multiply, which also finds out whether
 * the picture is opaque; premultiplied ones go directly to Smaller. That calls Half for each level
 * on the one before, so the levels must be made in order. Averaging comes after multiplying, so
 * that clear pixels add no colour to their neighbours.
 */
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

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

    /// <summary>True if nothing shows through.</summary>
    public bool Opaque { get; private init; }

    public static PixelLevels FromStraight(ReadOnlySpan<Rgba> pixels, int width, int height)
    {
        // Multiply must fill the uninitialised array completely, so pixels has to hold width *
        // height entries; fewer would leave garbage at the end.
        var first = GC.AllocateUninitializedArray<Rgba>(width * height);
        var opaque = Multiply(MemoryMarshal.Cast<Rgba, uint>(pixels), MemoryMarshal.Cast<Rgba, uint>(first.AsSpan()));
        return new(width, height, Smaller(first, width, height)) { Opaque = opaque };
    }

    /// <summary>
    /// Keeps the given array as level 0 without copying it, so later writes to it would not reach
    /// the smaller levels. Opaque stays false whatever the pixels hold.
    /// </summary>
    public static PixelLevels FromPremultiplied(Rgba[] first, int width, int height) => new(width, height, Smaller(first, width, height));

    static Rgba[][] Smaller(Rgba[] first, int width, int height)
    {
        // The longer side sets the count, and the shorter one stops at 1: 6 x 3 gives 6 x 3, 3 x 1
        // and 1 x 1.
        var levels = new Rgba[BitOperations.Log2((uint)Math.Max(width, height)) + 1][];
        levels[0] = first;
        for (var i = 1; i < levels.Length; i++) levels[i] = Half(levels[i - 1], Math.Max(width >> i - 1, 1), Math.Max(height >> i - 1, 1));
        return levels;
    }

    /// <summary>Multiplies colours by their alpha, four pixels at once. Returns whether all were opaque.</summary>
    static bool Multiply(ReadOnlySpan<uint> from, Span<uint> to)
    {
        var alpha = Vector128.Create(0xFF000000);
        var all = 0xFF000000;
        var i = 0;
        for (; i <= from.Length - 4; i += 4)
        {
            var four = Vector128.Create(from[i..]);
            var alphas = four & alpha;
            if (alphas != alpha)
            {
                all = 0;
                var (low, high) = Vector128.Widen(four.AsByte());
                low = Four(low, Vector128.Shuffle(low, Vector128.Create((ushort)3, 3, 3, 3, 7, 7, 7, 7)));
                high = Four(high, Vector128.Shuffle(high, Vector128.Create((ushort)3, 3, 3, 3, 7, 7, 7, 7)));
                // The alphas were multiplied by themselves as well, so the untouched ones are put
                // back.
                four = Vector128.Narrow(low, high).AsUInt32() & ~alpha | alphas;
            }
            four.CopyTo(to[i..]);
        }
        for (; i < from.Length; i++)
        {
            uint c = from[i], a = c >> 24;
            all &= c;
            to[i] = a << 24 | Part(c >> 16 & 255, a) << 16 | Part(c >> 8 & 255, a) << 8 | Part(c & 255, a);
        }
        return all == 0xFF000000;

        static Vector128<ushort> Four(Vector128<ushort> part, Vector128<ushort> alpha)
        {
            var x = part * alpha + Vector128.Create((ushort)128);
            return x + (x >> 8) >> 8;
        }
    }

    static uint Part(uint part, uint alpha)
    {
        // Divides by 255 with rounding, without a division: 200 at alpha 128 gives 25728, then
        // 25828 >> 8 = 100. The largest sum, 65407, still fits the ushorts of Four, which must
        // round alike.
        var x = part * alpha + 128;
        return x + (x >> 8) >> 8;
    }

    static Rgba[] Half(Rgba[] from, int width, int height)
    {
        // An odd last column or row is dropped: a width of 5 gives 2. A side of 1 is read twice
        // instead, through right = 0 or lower = upper.
        int w = Math.Max(width / 2, 1), h = Math.Max(height / 2, 1), right = width > 1 ? 1 : 0;
        var to = GC.AllocateUninitializedArray<Rgba>(w * h);
        for (var y = 0; y < h; y++)
        {
            var upper = from.AsSpan(2 * y * width, width);
            var lower = height > 1 ? from.AsSpan((2 * y + 1) * width, width) : upper;
            var row = to.AsSpan(y * w, w);
            var x = 0;
            for (; x <= row.Length - 2 && width > 1; x += 2)
            {
                var (a, b) = Vector128.Widen(Vector128.Create(MemoryMarshal.AsBytes(upper[(2 * x)..])));
                var (c, d) = Vector128.Widen(Vector128.Create(MemoryMarshal.AsBytes(lower[(2 * x)..])));
                a += c;
                b += d;
                // Each half holds two neighbouring columns, already summed over both rows; adding
                // 2 before the shift rounds the average of four.
                var sum = Vector128.Create(a.GetLower() + a.GetUpper(), b.GetLower() + b.GetUpper()) + Vector128.Create((ushort)2) >> 2;
                Vector128.Narrow(sum, sum).GetLower().CopyTo(MemoryMarshal.AsBytes(row[x..]));
            }
            for (; x < row.Length; x++)
            {
                Rgba a = upper[2 * x], b = upper[2 * x + right], c = lower[2 * x], d = lower[2 * x + right];
                row[x] = new((byte)(a.R + b.R + c.R + d.R + 2 >> 2), (byte)(a.G + b.G + c.G + d.G + 2 >> 2),
                    (byte)(a.B + b.B + c.B + d.B + 2 >> 2), (byte)(a.A + b.A + c.A + d.A + 2 >> 2));
            }
        }
        return to;
    }
}
