using System.Numerics;
using System.Text;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Drawings;

/// <summary>Packs pictures into pages of up to 2048 pixels a side; a larger picture gets a page of its own.</summary>
public sealed class SheetBuilder
{
    const int Side = 2048;
    const int Gap = 4;

    readonly List<(SpriteSheet.Entry Sprite, Raster Raster)> sprites = [];

    /// <summary>
    /// Only sprites whose names agree up to the first "/" share a page. A page is decoded whole, so this is for things that are used one
    /// at a time.
    /// </summary>
    public bool KeepsApart { get; init; }

    /// <summary>The sprite's page and place are filled in while packing.</summary>
    public void Add(string name, Raster picture, Vector2 pivot, float density = 1, Insets border = default, Insets margin = default)
    {
        var sprite = new SpriteSheet.Entry(name, 0, default, pivot, border, margin, density, picture.Keys);
        lock (sprites) sprites.Add((sprite, picture));
    }

    public void Write(BundleWriter bundle)
    {
        if (sprites.Count == 0) return;

        var pages = new List<Page>();
        var placed = new List<SpriteSheet.Entry>();
        foreach (var (sprite, picture) in sprites.OrderByDescending(each => each.Raster.Height).ThenBy(each => each.Sprite.Name, StringComparer.Ordinal))
        {
            var keyed = picture.Weights is not null;
            var owner = KeepsApart ? sprite.Name.Split('/')[0] : "";
            var page = pages.FindIndex(each => each.Keyed == keyed && each.Owner == owner && each.Place(picture));
            if (page < 0)
            {
                page = pages.Count;
                pages.Add(new Page(keyed, owner, Math.Max(Side, picture.Width + 2 * Gap), Math.Max(Side, picture.Height + 2 * Gap)));
                pages[page].Place(picture);
            }
            var (x, y) = pages[page].Last;
            placed.Add(sprite with { Page = page, Area = new(x, y, picture.Width, picture.Height) });
        }

        var files = new List<SpriteSheet.Page>();
        foreach (var page in pages)
        {
            var name = $"pages/{files.Count}";
            files.Add(new(name + ".png", page.Keyed ? name + "w.png" : null));
        }
        Parallel.For(0, pages.Count, i =>
        {
            var colors = pages[i].Encode(picture => picture.Pixels, SKAlphaType.Premul);
            var weights = pages[i].Keyed ? pages[i].Encode(picture => picture.Weights!, SKAlphaType.Opaque) : null;
            lock (bundle)
            {
                bundle.Add(files[i].File, colors);
                if (weights is not null) bundle.Add(files[i].Weights!, weights);
            }
        });
        var sheet = new SpriteSheet(files, [.. placed.OrderBy(sprite => sprite.Name, StringComparer.Ordinal)]);
        bundle.Add(SpriteSheet.Path, Encoding.UTF8.GetBytes(sheet.Write()));
    }

    /// <summary>Fills rows from the top; the pictures come with falling heights.</summary>
    sealed class Page(bool keyed, string owner, int width, int height)
    {
        readonly List<(Raster Raster, int X, int Y)> pictures = [];
        readonly List<(int Y, int Height, int Right)> rows = [];

        public bool Keyed => keyed;
        public string Owner => owner;
        public (int X, int Y) Last => (pictures[^1].X, pictures[^1].Y);

        public bool Place(Raster picture)
        {
            for (var i = 0; i < rows.Count; i++)
            {
                var row = rows[i];
                if (picture.Height > row.Height || row.Right + picture.Width + Gap > width) continue;
                pictures.Add((picture, row.Right, row.Y));
                rows[i] = row with { Right = row.Right + picture.Width + Gap };
                return true;
            }

            var y = rows.Count == 0 ? Gap : rows[^1].Y + rows[^1].Height + Gap;
            if (y + picture.Height + Gap > height || picture.Width + 2 * Gap > width) return false;
            rows.Add((y, picture.Height, Gap + picture.Width + Gap));
            pictures.Add((picture, Gap, y));
            return true;
        }

        public byte[] Encode(Func<Raster, byte[]> layer, SKAlphaType alpha)
        {
            int width = rows.Max(row => row.Right), height = rows[^1].Y + rows[^1].Height + Gap;
            var pixels = new byte[width * height * 4];
            foreach (var (picture, x, y) in pictures)
            {
                var row = picture.Width * 4;
                for (var i = 0; i < picture.Height; i++) layer(picture).AsSpan(i * row, row).CopyTo(pixels.AsSpan(((y + i) * width + x) * 4));
            }
            unsafe
            {
                fixed (byte* first = pixels)
                {
                    using var map = new SKPixmap(new SKImageInfo(width, height, SKColorType.Rgba8888, alpha), (nint)first);
                    using var file = map.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 6))!;
                    return file.ToArray();
                }
            }
        }
    }
}
