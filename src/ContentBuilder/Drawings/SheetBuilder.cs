using System.Numerics;
using System.Text;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Drawings;

/// <summary>
/// Packs pictures into pages. A page is decoded whole and stays in memory while any of its sprites is used,
/// so a large picture gets a page of its own.
/// </summary>
public sealed class SheetBuilder
{
    const int MostSharedPixels = 256 * 256;

    readonly List<(SpriteSheet.Entry Sprite, Raster Raster)> sprites = [];

    /// <summary>Only sprites whose names agree up to the first "/" share a page: for things that are used one at a time.</summary>
    public bool KeepsApart { get; init; }

    /// <summary>Where the pages lie in the bundle.</summary>
    public string Folder { get; init; } = "pages";

    /// <summary>The sprite's page and place are filled in while packing.</summary>
    public void Add(string name, Raster picture, Vector2 pivot, float density = 1, Insets border = default, Insets margin = default)
    {
        var sprite = new SpriteSheet.Entry(name, 0, default, pivot, border, margin, density, picture.Keys);
        lock (sprites) sprites.Add((sprite, picture));
    }

    public void Write(BundleWriter bundle)
    {
        if (sprites.Count == 0) return;

        var pages = sprites
            .OrderByDescending(each => each.Raster.Height).ThenBy(each => each.Sprite.Name, StringComparer.Ordinal)
            .GroupBy(each => (Owner: OwnerOf(each.Sprite.Name, each.Raster), Keyed: each.Raster.Weights is not null))
            .SelectMany(group => SheetPage.Pack([.. group]))
            .ToList();
        var files = pages.Select((page, i) => new SpriteSheet.Page($"{Folder}/{i}.png", page.Keyed ? $"{Folder}/{i}w.png" : null)).ToList();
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

        var placed = pages.SelectMany((page, i) => page.Sprites.Select(sprite => sprite with { Page = i }));
        var sheet = new SpriteSheet(files, [.. placed.OrderBy(sprite => sprite.Name, StringComparer.Ordinal)]);
        bundle.Add(SpriteSheet.Path, Encoding.UTF8.GetBytes(sheet.Write()));
    }

    /// <summary>
    /// Sprites with one owner may share a page. Those that are recoloured belong to one avatar part and are used together.
    /// </summary>
    string OwnerOf(string name, Raster picture)
    {
        if (picture.Weights is null && picture.Width * picture.Height > MostSharedPixels) return $"sprite {name}";

        return KeepsApart ? name.Split('/')[0] : "";
    }
}
