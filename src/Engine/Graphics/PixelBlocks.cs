namespace Engine;

using System.Runtime.InteropServices;

/// <summary>
/// Which blocks of a picture are empty and which opaque, a bit for each. Large pictures such as a room's fence are mostly clear,
/// and painting nothing takes as long as painting something.
/// </summary>
sealed class PixelBlocks
{
    public const int Size = 64, Most = 64 * Size;

    readonly ulong[] filled, solid;

    PixelBlocks(int rows) => (filled, solid) = (new ulong[rows], new ulong[rows]);

    /// <summary>Null if the picture is too small to be worth it, or too large.</summary>
    public static PixelBlocks? Of(ReadOnlySpan<Rgba> pixels, int width, int height)
    {
        if (width < 4 * Size || height < 4 * Size || width > Most || height > Most) return null;

        var blocks = new PixelBlocks((height + Size - 1) / Size);
        var all = MemoryMarshal.Cast<Rgba, uint>(pixels);
        for (var row = 0; row < blocks.filled.Length; row++)
            for (var left = 0; left < width; left += Size)
            {
                uint any = 0, every = uint.MaxValue;
                for (var y = row * Size; y < Math.Min(height, (row + 1) * Size); y++)
                    foreach (var pixel in all.Slice(y * width + left, Math.Min(Size, width - left)))
                    {
                        any |= pixel;
                        every &= pixel;
                    }
                var bit = 1ul << left / Size;
                if (any >> 24 != 0) blocks.filled[row] |= bit;
                if (every >> 24 == 255) blocks.solid[row] |= bit;
            }
        blocks.Grow();
        return blocks;
    }

    /// <summary>Smaller levels let a picture's edges reach a little into the next block.</summary>
    void Grow()
    {
        ulong above = 0;
        for (var row = 0; row < filled.Length; row++)
        {
            var own = filled[row];
            filled[row] |= above | (row + 1 < filled.Length ? filled[row + 1] : 0);
            filled[row] |= filled[row] << 1 | filled[row] >> 1;
            above = own;
        }
    }

    /// <summary>A row's blocks with anything on them, within some columns.</summary>
    public ulong Filled(int row, ulong columns) => filled[row] & columns;

    /// <summary>Whether nothing shows through a part of the picture.</summary>
    public bool Covers(Rect part)
    {
        var columns = Columns(part);
        for (var row = Math.Max(0, (int)part.Y / Size); row <= Math.Min(solid.Length - 1, (int)(part.Top / Size)); row++)
            if ((solid[row] & columns) != columns) return false;
        return true;
    }

    public static ulong Columns(Rect part)
    {
        int first = Math.Clamp((int)part.X / Size, 0, 63), last = Math.Clamp((int)((part.Right - 0.01f) / Size), first, 63);
        return ulong.MaxValue >> 63 - (last - first) << first;
    }
}
