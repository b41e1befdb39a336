using ContentBuilder.Bundles;
using Engine;

namespace ContentBuilder.Drawings;

/// <summary>Keeps a bundle's drawn pages beside the build, so that a changed text draws nothing again.</summary>
static class SpriteCache
{
    public static void Fill(BundleWriter bundle, string file, string hash, Action<SheetBuilder> draw)
    {
        const string stamp = "hash";
        var kept = File.Exists(file) ? BundleFile.Read(File.ReadAllBytes(file)) : null;
        if (kept?[stamp] is not { } old || !old.Span.SequenceEqual(Convert.FromHexString(hash)))
        {
            var sheet = new SheetBuilder();
            draw(sheet);
            var pages = new BundleWriter("");
            sheet.Write(pages);
            pages.Add(stamp, Convert.FromHexString(hash));
            var bytes = pages.ToArray();
            ContentBuild.Write(file, bytes);
            kept = BundleFile.Read(bytes)!;
        }
        foreach (var path in kept.Paths.Where(path => path != stamp)) bundle.Add(path, kept[path]!.Value);
    }
}
