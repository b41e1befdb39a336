using Engine;

namespace ContentBuilder.Bundles;

/// <summary>Keeps the costly part of a bundle beside the build, so that a changed text doesn't make it anew.</summary>
static class BundleCache
{
    const string Stamp = "hash";

    public static void Fill(BundleWriter bundle, string file, string hash, Action<BundleWriter> make)
    {
        var kept = File.Exists(file) ? BundleFile.Read(File.ReadAllBytes(file)) : null;
        if (kept?[Stamp] is not { } old || !old.Span.SequenceEqual(Convert.FromHexString(hash)))
        {
            var fresh = new BundleWriter("");
            make(fresh);
            fresh.Add(Stamp, Convert.FromHexString(hash));
            var bytes = fresh.ToArray();
            ContentBuild.Write(file, bytes);
            kept = BundleFile.Read(bytes)!;
        }
        foreach (var path in kept.Paths.Where(path => path != Stamp)) bundle.Add(path, kept[path]!.Value);
    }
}
