namespace Engine;

using System.Runtime.InteropServices;

/// <summary>
/// Which blocks of a picture are empty and which opaque. Large pictures such as a room's fence are mostly clear,
/// and painting nothing takes as long as painting something.
/// </summary>
sealed class PixelBlocks
{
    const int Size = 16, LeastPixels = 128 * 128;

    /// <summary>Summed-area tables: how many blocks above and left of each corner hold anything, and let anything through.</summary>
    readonly int[] filled, leaky;
    readonly int columns, rows;

    PixelBlocks(int columns, int rows)
    {
        this.columns = columns;
        this.rows = rows;
        filled = new int[(columns + 1) * (rows + 1)];
        leaky = new int[filled.Length];
    }

    /// <summary>Null if the picture is too small to be worth it.</summary>
    public static PixelBlocks? Of(ReadOnlySpan<Rgba> pixels, int width, int height)
    {
        if (width * height < LeastPixels) return null;

        var blocks = new PixelBlocks((width + Size - 1) / Size, (height + Size - 1) / Size);
        var all = MemoryMarshal.Cast<Rgba, uint>(pixels);
        for (var row = 0; row < blocks.rows; row++)
            for (var column = 0; column < blocks.columns; column++)
            {
                uint any = 0, every = uint.MaxValue;
                for (var y = row * Size; y < Math.Min(height, (row + 1) * Size); y++)
                    foreach (var pixel in all.Slice(y * width + column * Size, Math.Min(Size, width - column * Size)))
                    {
                        any |= pixel;
                        every &= pixel;
                    }
                blocks.Add(blocks.filled, column, row, any >> 24 != 0);
                blocks.Add(blocks.leaky, column, row, every >> 24 != 255);
            }
        return blocks;
    }

    /// <summary>Whether nothing shows through a part of the picture.</summary>
    public bool Covers(in Rect part) => Count(leaky, part) == 0;

    public bool IsClear(in Rect part) => Count(filled, part) == 0;

    void Add(int[] sums, int column, int row, bool counts)
    {
        var above = row * (columns + 1) + column;
        var beside = above + columns + 1;
        sums[beside + 1] = sums[beside] + sums[above + 1] - sums[above] + (counts ? 1 : 0);
    }

    /// <summary>Beyond its edges a picture goes on as it ends.</summary>
    int Count(int[] sums, in Rect part)
    {
        int left = Math.Clamp((int)part.Left / Size, 0, columns - 1), right = Math.Clamp((int)part.Right / Size, left, columns - 1) + 1;
        int first = Math.Clamp((int)part.Bottom / Size, 0, rows - 1), end = Math.Clamp((int)part.Top / Size, first, rows - 1) + 1;
        var stride = columns + 1;
        return sums[end * stride + right] - sums[end * stride + left] - sums[first * stride + right] + sums[first * stride + left];
    }
}
