/*
 * Gathers the built bundles under "bundles/" and, if anything has changed, writes four lists
 * beside them and a JSON route file in "manifest". Write is the entry: AreCurrent may end the run
 * early, RefuseNested checks the names, Entry.Read hashes and parses the files in parallel, and
 * AllNeeds widens direct needs to indirect ones. The route file comes last, as its write time is
 * the mark that the next run compares the bundles with. The bundles must be in the build folder
 * before Write is called.
 */
using System.Security.Cryptography;
using System.Text;
using System.Xml.Linq;
using ContentBuilder.Bundles;
using Corvel;
using Engine;

namespace ContentBuilder.Manifests;

/// <summary>
/// Writes what the client fetches before any bundle: the manifest with hashes and dependencies, the sizes and
/// checksums, and the route to them.
/// </summary>
static class BundleLists
{
    const string Bundles = "bundles", Platform = "Android";

    /// <summary>
    /// The order counts, since Write and AreCurrent pick the lists by index. The last name is also
    /// an input of the cipher.
    /// </summary>
    static readonly string[] lists = [Platform, "AssetSize", "AssetCrc", "AssetCrcEnc"];

    /// <summary>Only if a bundle has come, gone or changed since the last time.</summary>
    public static void Write(string content, string build, IEnumerable<BundlePlan> plans)
    {
        // A plan without a file on disk is left out, so the lists tell only of bundles that exist.
        var files = plans.Where(plan =>
            plan.Name.StartsWith(Bundles + "/", StringComparison.Ordinal) && File.Exists(Path.Combine(build, plan.Name))).ToList();
        if (AreCurrent(content, build, files)) return;

        RefuseNested(files);

        var names = files.Select(plan => plan.Name[(Bundles.Length + 1)..]).ToHashSet();
        // Parallel reading yields no fixed order. The ordinal sort keeps the manifest's text
        // stable, and with it the version hashed from that text.
        var entries = names.AsParallel().Select(name => Entry.Read(Path.Combine(build, Bundles, name), name, names))
            .OrderBy(entry => entry.Name, StringComparer.Ordinal).ToList();
        var manifest = new XElement("BundleManifest", entries.Select(entry => new XElement("bundle",
            new XAttribute("name", entry.Name), new XAttribute("hash", entry.Hash),
            new XAttribute("needs", string.Join(", ", AllNeeds(entry.Name, entries))))));
        var bundle = new BundleWriter(Platform);
        bundle.Add("AssetBundleManifest.xml", Encoding.UTF8.GetBytes(manifest.ToString()));
        var crcs = Lines(entries.Select(entry => $"{entry.Name} {entry.Crc}"));

        Save(lists[0], bundle.ToArray());
        Save(lists[1], Lines(entries.Select(entry => $"{entry.Name} {entry.Size}")));
        Save(lists[2], crcs);
        Save(lists[3], Cipher(crcs, Password(content), lists[3]));

        // A new hash is how clients see that something has changed.
        var version = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(manifest.ToString())))[..32];
        // Must stay after the lists: AreCurrent takes this file's time as that of a finished run.
        ContentBuild.Write(
            Routes(build), Encoding.UTF8.GetBytes($$"""{"items":[{"type":0,"hash":"{{version}}","version":"","targets":[]}]}"""));

        void Save(string list, byte[] bytes) => ContentBuild.Write(Path.Combine(build, Bundles, list), bytes);
    }

    /// <summary>
    /// A removed bundle leaves no newer file behind, so only the count of lines in the size list
    /// reveals it.
    /// </summary>
    static bool AreCurrent(string content, string build, List<BundlePlan> files)
    {
        if (!File.Exists(Routes(build)) || !lists.All(list => File.Exists(Path.Combine(build, Bundles, list)))) return false;

        var (crcs, ciphered) = (Path.Combine(build, Bundles, lists[2]), Path.Combine(build, Bundles, lists[3]));
        // Ciphering the plain checksums again reveals a changed password even if no bundle has
        // changed. This needs Cipher to give the same bytes for the same input.
        if (!Cipher(File.ReadAllBytes(crcs), Password(content), lists[3]).SequenceEqual(File.ReadAllBytes(ciphered))) return false;

        var written = File.GetLastWriteTimeUtc(Routes(build));
        // Lines puts no break after the last entry, so three bundles are three lines and none is
        // an empty file. A bundle as old as the route file counts as changed.
        return File.ReadLines(Path.Combine(build, Bundles, lists[1])).Count() == files.Count
            && files.TrueForAll(plan => File.GetLastWriteTimeUtc(Path.Combine(build, plan.Name)) < written);
    }

    static string Secure(string content) => Path.Combine(content, "builtin", "config", "SecureParameter.xml");

    static string Routes(string build) => Path.Combine(build, "manifest", "manifest_routes");

    static byte[] Lines(IEnumerable<string> lines) => Encoding.UTF8.GetBytes(string.Join('\n', lines));

    /// <summary>On the client's disk a bundle is a folder.</summary>
    static void RefuseNested(List<BundlePlan> files)
    {
        // The added slash lets "a" clash with "a/b" but not with "ab".
        foreach (var plan in files)
            if (files.Find(other => other.Name.StartsWith(plan.Name + "/", StringComparison.Ordinal)) is { } inner)
                throw new ContentException(plan.Inputs[0], 1, $"the bundle '{plan.Name}' has the name of the folder of '{inner.Name}'");
    }

    static IEnumerable<string> AllNeeds(string name, List<Entry> entries)
    {
        var all = new List<string> { name };
        // The list grows while it is walked: if a needs b, and b needs a and c, it goes from a to
        // a, b to a, b, c. Except drops known names, which ends cycles, and ToList finishes
        // reading the list before it is extended. Find succeeds because Entry.Read keeps only
        // names that have an entry.
        for (var i = 0; i < all.Count; i++) all.AddRange(entries.Find(entry => entry.Name == all[i])!.Needs.Except(all).ToList());
        return all.Skip(1);
    }

    static string Password(string content)
    {
        var file = Secure(content);
        return File.Exists(file) && (string?)XDocument.Load(file).Root!.Attribute("password") is { } password
            ? password
            : throw new ContentException(file, 1, "the password of the ciphered lists is missing");
    }

    static byte[] Cipher(byte[] plain, string password, string name)
    {
        var ciphered = new MemoryStream();
        // The stream must be closed before ToArray, so that bytes it still holds reach the result.
        // It gets a copy, so the caller's array stays as it was.
        using (var stream = new SeekableAesStream(ciphered, password, Encoding.UTF8.GetBytes(name))) stream.Write([.. plain]);
        return ciphered.ToArray();
    }

    /// <summary>A bundle as the lists show it.</summary>
    sealed record Entry(string Name, string Hash, long Size, uint Crc, IReadOnlyList<string> Needs)
    {
        /// <summary>
        /// An attribute "Icons:star, fx:glow" yields "icons" and "fx". Words that name no listed
        /// bundle, the bundle's own name and repeats are dropped, so names with capitals would
        /// never match.
        /// </summary>
        public static Entry Read(string file, string name, IReadOnlySet<string> names)
        {
            var bytes = File.ReadAllBytes(file);
            return new(name, Convert.ToHexStringLower(SHA256.HashData(bytes))[..32], bytes.Length, Engine.Crc.Of(bytes),
                [.. Used(BundleFile.Read(bytes)!).Where(names.Contains).Except([name])]);
        }

        /// <summary>Assets of other bundles are named as "bundle:asset".</summary>
        static IEnumerable<string> Used(BundleFile bundle) =>
            from path in bundle.Paths
            where path.EndsWith(".xml", StringComparison.Ordinal)
            from attribute in XDocument.Parse(Encoding.UTF8.GetString(bundle[path]!.Value.Span)).Descendants().Attributes()
            from word in attribute.Value.Split(',', StringSplitOptions.TrimEntries)
            where word.Contains(':')
            select word[..word.IndexOf(':')].ToLowerInvariant();
    }
}
