using System.Security.Cryptography;
using System.Text;
using ContentBuilder.Bundles;
using Google.Protobuf;

namespace ContentBuilder.Master;

/// <summary>
/// Writes the tables that clients get into "master/", and every kind's entries and the rules for the server into "world/".
/// Each file is named like its message. With a fault in any of them all stay as they were.
/// </summary>
public static class MasterTables
{
    static readonly string[] targets = ["master", "world"];

    public static IReadOnlyList<Exception> Write(string content, string build)
    {
        var stamp = Path.Combine(build, "master", "stamp");
        var hash = HashOf(content);
        if (File.Exists(stamp) && File.ReadAllLines(stamp) is [var last, .. var made]
            && last == hash && Array.TrueForAll(made, name => File.Exists(Path.Combine(build, name)))) return [];

        var sources = new Sources(content);
        var files = sources.Kinds.ToDictionary(kind => $"world/{kind.Message.FullName}.pb", kind => kind.Build(sources).ToByteArray());
        if (sources.Faults.Count > 0) return sources.Faults;

        foreach (var table in sources.Tables) files.Add($"master/{table.GetType().Name}.pb", table.ToByteArray());
        foreach (var (name, path) in sources.Find("world/rules/*.json")) files.Add($"world/rules/{name}.json", File.ReadAllBytes(path));
        ContentBuild.Write(stamp, []);  // it would vouch for what a build that is broken off has replaced
        foreach (var (name, bytes) in files) ContentBuild.Write(Path.Combine(build, name), bytes);

        var written = files.Keys.Select(name => Path.GetFullPath(Path.Combine(build, name)));
        foreach (var old in targets.SelectMany(target => Files(Path.GetFullPath(Path.Combine(build, target)), "*")).Except(written))
            File.Delete(old);
        ContentBuild.Write(stamp, Encoding.UTF8.GetBytes(string.Join('\n', [hash, .. files.Keys])));
        return [];
    }

    internal static IEnumerable<string> Files(string folder, string name) =>
        Directory.Exists(folder) ? Directory.GetFiles(folder, name, SearchOption.AllDirectories).Order(StringComparer.Ordinal) : [];

    /// <summary>Tables are made of the JSON files; of all others it only matters that they are there.</summary>
    static string HashOf(string content)
    {
        var all = Files(content, "*").ToList();
        var names = SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', all)));
        return Stamps.Hash(content, all.Where(file => Path.GetExtension(file) == ".json")) + Convert.ToHexStringLower(names);
    }
}
