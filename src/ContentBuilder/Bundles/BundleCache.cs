using System.Security.Cryptography;
using System.Text;
using Engine;

namespace ContentBuilder.Bundles;

/// <summary>
/// Keeps what was costly to render in "cache/" of the build folder, under the hash of its sources.
/// Several checkouts may share that folder and build at the same time.
/// </summary>
static class BundleCache
{
    static readonly TimeSpan KeptUnused = TimeSpan.FromDays(3);

    /// <summary>Adds what <paramref name="make"/> writes, or wrote before for the same name and hash.</summary>
    public static void Fill(BundleWriter bundle, string build, string name, string hash, Action<BundleWriter> make)
    {
        var kept = Get(build, name, hash, make);
        foreach (var path in kept.Paths) bundle.Add(path, kept[path]!.Value);
    }

    public static BundleFile Get(string build, string name, string hash, Action<BundleWriter> make)
    {
        var file = Path.Combine(Folder(build), Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{name} {hash}"))));
        if (File.Exists(file) && BundleFile.Read(File.ReadAllBytes(file)) is { } kept)
        {
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
            return kept;
        }

        var fresh = new BundleWriter("");
        make(fresh);
        var bytes = fresh.ToArray();
        ContentBuild.Write(file, bytes);
        return BundleFile.Read(bytes)!;
    }

    public static void DeleteUnused(string build)
    {
        if (!Directory.Exists(Folder(build))) return;

        foreach (var file in new DirectoryInfo(Folder(build)).EnumerateFiles())
            if (DateTime.UtcNow - file.LastWriteTimeUtc > KeptUnused) file.Delete();
    }

    static string Folder(string build) => Path.Combine(build, "cache");
}
