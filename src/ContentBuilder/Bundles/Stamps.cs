using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder.Bundles;

/// <summary>Remembers from which sources each file of the build folder was made. Only what has other sources now is made again.</summary>
sealed class Stamps
{
    /// <summary>Changes with the builder's own code.</summary>
    static readonly string Builder = typeof(Stamps).Module.ModuleVersionId.ToString();

    /// <summary>Changes with the code that renders sounds.</summary>
    public static readonly string Sounds = SourceHash("Sounds");

    /// <summary>Changes with the code and the packages that draw and pack pictures.</summary>
    public static readonly string Drawings = SourceHash("Drawings");

    readonly string file;
    readonly Dictionary<string, string> known = [];

    public Stamps(string file)
    {
        this.file = file;
        if (!File.Exists(file)) return;

        foreach (var line in File.ReadLines(file))
        {
            if (line.Split('\t') is [var name, var hash]) known[name] = hash;
        }
        // Until the new ones are saved no stamp counts: a build that is broken off has replaced some of the files.
        Write(known.Keys.Select(name => (name, "")));
    }

    /// <param name="tool">What makes the result, if not the whole builder.</param>
    public static string Hash(string root, IEnumerable<string> inputs, string? tool = null)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(tool ?? Builder));
        foreach (var input in inputs.Order(StringComparer.Ordinal))
        {
            hash.AppendData(Encoding.UTF8.GetBytes(Path.GetRelativePath(root, input) + "\n"));
            hash.AppendData(SHA256.HashData(File.ReadAllBytes(input)));
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }

    static string SourceHash(string key) =>
        typeof(Stamps).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(data => data.Key == key).Value!;

    public bool Knows(string name, string hash) => known.GetValueOrDefault(name) == hash;

    public void Set(string name, string hash)
    {
        lock (known) known[name] = hash;
    }

    public IEnumerable<string> Forget(IReadOnlySet<string> living)
    {
        var gone = known.Keys.Where(name => !living.Contains(name)).ToList();
        gone.ForEach(name => known.Remove(name));
        return gone;
    }

    public void Save() => Write(known.Select(pair => (pair.Key, pair.Value)));

    void Write(IEnumerable<(string Name, string Hash)> stamps) =>
        ContentBuild.Write(file, Encoding.UTF8.GetBytes(
            string.Concat(stamps.OrderBy(stamp => stamp.Name, StringComparer.Ordinal).Select(stamp => $"{stamp.Name}\t{stamp.Hash}\n"))));
}
