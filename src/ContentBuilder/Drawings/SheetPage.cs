/*
 * Packs sprites into pages by laying them in rows, trying page widths from 64 to 2048 and keeping
 * the result with the fewest pages, then the least area. Pack lays out the whole list once for
 * each width, and Place puts a picture into the first row with room or opens a new row. Place also
 * records the sprite's Area, which Encode uses to copy the pixels, so a page is encoded only after
 * packing.
 */
using Engine;
using SkiaSharp;

namespace ContentBuilder.Drawings;

/// <summary>One page of sprites, filled in rows from the top.</summary>
sealed class SheetPage(int mostWidth)
{
    /// <summary>Only a single larger picture makes a page larger.</summary>
    const int Side = 2048;
    const int Gap = 4, WidthStep = 64;

    readonly List<(SpriteSheet.Entry Sprite, Raster Raster)> pictures = [];
    readonly List<(int Y, int Height, int Right)> rows = [];

    /// <summary>
    /// The caller packs pictures with weights apart from those without, so the first one answers
    /// for the page.
    /// </summary>
    public bool Keyed => pictures[0].Raster.Weights is not null;

    /// <summary>With their places on this page.</summary>
    public IEnumerable<SpriteSheet.Entry> Sprites => pictures.Select(picture => picture.Sprite);

    int Width => rows.Max(row => row.Right);
    int Height => rows.Count == 0 ? Gap : rows[^1].Y + rows[^1].Height + Gap;

    /// <summary>As few pages as possible, at the width that wastes least. The pictures come sorted by descending height.</summary>
    public static List<SheetPage> Pack(IReadOnlyList<(SpriteSheet.Entry Sprite, Raster Raster)> pictures) =>
        Enumerable.Range(1, Side / WidthStep)
            .Select(steps => Pack(pictures, steps * WidthStep))
            .MinBy(pages => (pages.Count, pages.Sum(page => page.Width * page.Height)))!;

    public unsafe byte[] Encode(Func<Raster, byte[]> layer, SKAlphaType alpha)
    {
        int width = Width, height = Height;
        var pixels = new byte[width * height * 4];
        foreach (var (sprite, picture) in pictures)
        {
            int x = (int)sprite.Area.X, y = (int)sprite.Area.Y, row = picture.Width * 4;
            for (var i = 0; i < picture.Height; i++) layer(picture).AsSpan(i * row, row).CopyTo(pixels.AsSpan(((y + i) * width + x) * 4));
        }
        fixed (byte* first = pixels)
        {
            using var map = new SKPixmap(new SKImageInfo(width, height, SKColorType.Rgba8888, alpha), (nint)first);
            using var file = map.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 6))!;
            return file.ToArray();
        }
    }

    static List<SheetPage> Pack(IReadOnlyList<(SpriteSheet.Entry Sprite, Raster Raster)> pictures, int width)
    {
        var pages = new List<SheetPage>();
        foreach (var (sprite, picture) in pictures)
        {
            if (pages.Exists(page => page.Place(sprite, picture))) continue;

            // A picture 3000 pixels wide makes a page of 3008. An empty page takes any picture, so
            // the Place below can't fail.
            pages.Add(new(Math.Max(width, picture.Width + 2 * Gap)));
            pages[^1].Place(sprite, picture);
        }
        return pages;
    }

    bool Place(SpriteSheet.Entry sprite, Raster picture)
    {
        var index = rows.FindIndex(row => picture.Height <= row.Height && row.Right + picture.Width + Gap <= mostWidth);
        if (index < 0)
        {
            // Height already ends in a gap: one row of 100 gives 4 + 100 + 4 = 108, and a new row
            // of 60 then needs 172.
            if (rows.Count > 0 && (Height + picture.Height + Gap > Side || picture.Width + 2 * Gap > mostWidth)) return false;

            index = rows.Count;
            rows.Add((Height, picture.Height, Gap));
        }

        var row = rows[index];
        pictures.Add((sprite with { Area = new(row.Right, row.Y, picture.Width, picture.Height) }, picture));
        // The row is a copied value tuple, so its moved edge has to be written back.
        rows[index] = row with { Right = row.Right + picture.Width + Gap };
        return true;
    }
}
