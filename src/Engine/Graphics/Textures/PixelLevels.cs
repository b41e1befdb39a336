/*
 * Keeps a picture and its successively halved copies one after another in a single block, ready
 * for a texture to upload. FromStraight and Decode fill level 0 and then call Shrink, which maps
 * the empty and opaque blocks and derives each smaller level from the one before; after Clear the
 * caller does both steps. Free gives the block back, and the finalizer does so for instances
 * nobody freed. A static count of bytes is shared by all instances and feeds the texture budget.
 */
namespace Engine;

using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using SkiaSharp;

/// <summary>
/// A picture with premultiplied alpha and its mipmaps.
/// They lie in unmanaged memory: pages of many megabytes live only until they are uploaded, and would otherwise swell the heap for good.
/// </summary>
sealed unsafe class PixelLevels
{
    /// <summary>
    /// Changed with Interlocked only, since workers decode pictures and the finalizer thread may
    /// free them.
    /// </summary>
    static long allocated;

    /// <summary>
    /// Offsets in pixels where the levels begin, with the total as a last entry, so that a level's
    /// length is the next offset minus its own. 4 x 2 gives 0, 8, 10, 11: three levels of 8, 2 and
    /// 1 pixels.
    /// </summary>
    readonly int[] starts;
    Rgba* memory;

    static PixelLevels() => Heap.ReturnLargeBlocks();

    PixelLevels(int width, int height)
    {
        Width = width;
        Height = height;
        starts = new int[BitOperations.Log2((uint)Math.Max(width, height)) + 2];
        for (var i = 1; i < starts.Length; i++) starts[i] = starts[i - 1] + Math.Max(width >> i - 1, 1) * Math.Max(height >> i - 1, 1);
        // The memory comes uninitialised, so level 0 must be written completely before anything
        // reads it.
        memory = (Rgba*)NativeMemory.Alloc((nuint)starts[^1], 4);
        Interlocked.Add(ref allocated, 4L * starts[^1]);
    }

    ~PixelLevels() => Free();

    /// <summary>The bytes of all of them together.</summary>
    public static long Bytes => Interlocked.Read(ref allocated);

    public int Width { get; }
    public int Height { get; }
    public int Count => starts.Length - 1;

    /// <summary>Valid only until this is freed.</summary>
    public ReadOnlySpan<Rgba> this[int level] => Level(level);

    /// <summary>True if nothing shows through.</summary>
    public bool Opaque { get; private set; }

    public PixelBlocks? Blocks { get; private set; }

    public static PixelLevels FromStraight(ReadOnlySpan<Rgba> pixels, int width, int height)
    {
        var levels = new PixelLevels(width, height);
        levels.Opaque = Multiply(MemoryMarshal.Cast<Rgba, uint>(pixels), MemoryMarshal.Cast<Rgba, uint>(levels.Level(0)));
        return levels.Shrink();
    }

    /// <summary>A clear picture, to be filled with premultiplied colours before <see cref="Shrink"/>.</summary>
    public static PixelLevels Clear(int width, int height, out Span<Rgba> pixels)
    {
        var levels = new PixelLevels(width, height);
        pixels = levels.Level(0);
        pixels.Clear();
        return levels;
    }

    /// <summary>Null if the picture is damaged.</summary>
    public static PixelLevels? Decode(SKCodec codec)
    {
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var levels = new PixelLevels(info.Width, info.Height);
        if (codec.GetPixels(info, (nint)levels.memory) != SKCodecResult.Success)
        {
            levels.Free();
            return null;
        }

        levels.Opaque = IsOpaque(levels[0]);
        return levels.Shrink();
    }

    /// <summary>The picture with straight alpha.</summary>
    public Rgba[] Read()
    {
        // Alpha 0 is skipped, as it would divide by zero. Rounding loses a little: 200 at alpha
        // 128 is stored as 100 and comes back as 199.
        var pixels = this[0].ToArray();
        foreach (ref var pixel in pixels.AsSpan())
            if (pixel.A is > 0 and < 255 and var a)
                pixel = new(
                    (byte)((pixel.R * 255 + a / 2) / a), (byte)((pixel.G * 255 + a / 2) / a), (byte)((pixel.B * 255 + a / 2) / a), a);
        return pixels;
    }

    public void Free()
    {
        GC.SuppressFinalize(this);
        // A second call finds null and subtracts nothing, so the count stays right.
        if (memory != null) Interlocked.Add(ref allocated, -4L * starts[^1]);
        NativeMemory.Free(memory);
        memory = null;
    }

    static bool IsOpaque(ReadOnlySpan<Rgba> pixels)
    {
        foreach (ref readonly var pixel in pixels)
            if (pixel.A != 255) return false;
        return true;
    }

    /// <summary>
    /// Empty once freed, but a span taken earlier would still point into the freed block.
    /// </summary>
    Span<Rgba> Level(int level) => memory == null ? [] : new(memory + starts[level], starts[level + 1] - starts[level]);

    /// <summary>Makes the mipmaps.</summary>
    public PixelLevels Shrink()
    {
        // Level 0 must be final by now, because neither the blocks nor the smaller levels follow
        // later changes.
        Blocks = PixelBlocks.Of(Level(0), Width, Height);
        for (var i = 1; i < Count; i++) Halve(Level(i - 1), Math.Max(Width >> i - 1, 1), Math.Max(Height >> i - 1, 1), Level(i));
        return this;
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
            // Four opaque pixels are copied as they are.
            if (alphas != alpha)
            {
                all = 0;
                // Sixteen bits are enough: 255 * 255 + 128 is 65153. The shuffles repeat each
                // pixel's alpha over its four channels.
                var (low, high) = Vector128.Widen(four.AsByte());
                low = Four(low, Vector128.Shuffle(low, Vector128.Create((ushort)3, 3, 3, 3, 7, 7, 7, 7)));
                high = Four(high, Vector128.Shuffle(high, Vector128.Create((ushort)3, 3, 3, 3, 7, 7, 7, 7)));
                // Alpha was multiplied by itself as well, so the old one is put back.
                four = Vector128.Narrow(low, high).AsUInt32() & ~alpha | alphas;
            }
            four.CopyTo(to[i..]);
        }
        for (; i < from.Length; i++)
        {
            uint c = from[i], a = c >> 24;
            // Only the alpha bits can survive here, because the mask starts without the others.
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

    /// <summary>
    /// Divides by 255 with rounding, using shifts alone: 200 at alpha 128 gives 25728, plus 100,
    /// shifted to 100.
    /// </summary>
    static uint Part(uint part, uint alpha)
    {
        var x = part * alpha + 128;
        return x + (x >> 8) >> 8;
    }

    /// <summary>
    /// Averages 2 x 2 pixels. An odd last row or column is dropped, while a side of 1 is counted
    /// twice. Since colours are premultiplied, clear pixels don't tint their neighbours.
    /// </summary>
    static void Halve(ReadOnlySpan<Rgba> from, int width, int height, Span<Rgba> to)
    {
        int w = Math.Max(width / 2, 1), h = Math.Max(height / 2, 1), right = width > 1 ? 1 : 0;
        for (var y = 0; y < h; y++)
        {
            var upper = from.Slice(2 * y * width, width);
            var lower = height > 1 ? from.Slice((2 * y + 1) * width, width) : upper;
            var row = to.Slice(y * w, w);
            var x = 0;
            for (; x <= row.Length - 2 && width > 1; x += 2)
            {
                var (a, b) = Vector128.Widen(Vector128.Create(MemoryMarshal.AsBytes(upper[(2 * x)..])));
                var (c, d) = Vector128.Widen(Vector128.Create(MemoryMarshal.AsBytes(lower[(2 * x)..])));
                a += c;
                b += d;
                // Adds left and right neighbours of both rows; the 2 rounds, so a sum of 10
                // becomes 3.
                var sum = Vector128.Create(a.GetLower() + a.GetUpper(), b.GetLower() + b.GetUpper()) + Vector128.Create((ushort)2) >> 2;
                Vector128.Narrow(sum, sum).GetLower().CopyTo(MemoryMarshal.AsBytes(row[x..]));
            }
            // Takes the last pixel of an odd row, and pictures one pixel wide.
            for (; x < row.Length; x++)
            {
                Rgba a = upper[2 * x], b = upper[2 * x + right], c = lower[2 * x], d = lower[2 * x + right];
                row[x] = new((byte)(a.R + b.R + c.R + d.R + 2 >> 2), (byte)(a.G + b.G + c.G + d.G + 2 >> 2),
                    (byte)(a.B + b.B + c.B + d.B + 2 >> 2), (byte)(a.A + b.A + c.A + d.A + 2 >> 2));
            }
        }
    }
}
