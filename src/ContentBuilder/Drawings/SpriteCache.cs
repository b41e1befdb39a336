using ContentBuilder.Bundles;
using Engine;

namespace ContentBuilder.Drawings;

/// <summary>Keeps a bundle's drawn pages, so that a changed text draws nothing again.</summary>
static class SpriteCache
{
    public static void Fill(BundleWriter bundle, string build, string hash, Action<SheetBuilder> draw) =>
        BundleCache.Fill(bundle, build, "sprites", hash, pages =>
        {
            var sheet = new SheetBuilder();
            draw(sheet);
            sheet.Write(pages);
        });
}
