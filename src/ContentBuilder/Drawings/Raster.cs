using System.Numerics;
using Engine;

namespace ContentBuilder.Drawings;

/// <summary>
/// A bitmap: four premultiplied bytes a pixel, from the top left. X and Y are what trimming has cut off at the left and top.
/// </summary>
public sealed record Raster(int Width, int Height, byte[] Pixels, int X = 0, int Y = 0)
{
    public IReadOnlyList<Rgba> Keys { get; init; } = [];

    /// <summary>How much of each key a pixel takes, as red, green and blue.</summary>
    public byte[]? Weights { get; init; }

    /// <summary>Takes away clear edges, but nothing inside the rectangle that must stay.</summary>
    public Raster Trim(int left = int.MaxValue, int top = int.MaxValue, int right = 0, int bottom = 0)
    {
        for (var y = 0; y < Height; y++)
        {
            for (var x = 0; x < Width; x++)
            {
                if (Pixels[(y * Width + x) * 4 + 3] == 0) continue;
                left = Math.Min(left, x);
                right = Math.Max(right, x + 1);
                top = Math.Min(top, y);
                bottom = Math.Max(bottom, y + 1);
            }
        }
        if (right <= left || bottom <= top)
        {
            left = 0;
            top = 0;
            right = 1;
            bottom = 1;
        }
        return this with
        {
            Width = right - left,
            Height = bottom - top,
            Pixels = Cut(Pixels, left, top, right, bottom),
            Weights = Weights is { } weights ? Cut(weights, left, top, right, bottom) : null,
            X = X + left,
            Y = Y + top,
        };
    }

    /// <summary>Converts a pixel of the untrimmed picture (from its top left) to a fraction of this one (from its bottom left).</summary>
    public Vector2 PivotAt(Vector2 point) => new((point.X - X) / Width, 1 - (point.Y - Y) / Height);

    /// <summary>Puts the picture into the middle of a clear square.</summary>
    public Raster Center(int side)
    {
        var pixels = new byte[side * side * 4];
        int x = (side - Width) / 2, y = (side - Height) / 2, row = Width * 4;
        for (var i = 0; i < Height; i++) Pixels.AsSpan(i * row, row).CopyTo(pixels.AsSpan(((y + i) * side + x) * 4));
        return new Raster(side, side, pixels);
    }

    /// <summary>Lays another picture of the same size over this one.</summary>
    public Raster Under(Raster front)
    {
        var pixels = new byte[Pixels.Length];
        for (var i = 0; i < pixels.Length; i++)
        {
            var clear = 255 - front.Pixels[i | 3];
            pixels[i] = (byte)(front.Pixels[i] + (Pixels[i] * clear + 127) / 255);
        }
        return new Raster(Width, Height, pixels);
    }

    byte[] Cut(byte[] pixels, int left, int top, int right, int bottom)
    {
        var row = (right - left) * 4;
        var part = new byte[row * (bottom - top)];
        for (var y = top; y < bottom; y++) pixels.AsSpan((y * Width + left) * 4, row).CopyTo(part.AsSpan((y - top) * row));
        return part;
    }
}
