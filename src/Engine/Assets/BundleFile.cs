namespace Engine;

using System.Text;

/// <summary>
/// The bytes of a bundle: a heading line with its name, one line "path TAB length" for each asset, an empty line, then the assets one after another.
/// Asset files keep their natural form (XML, PNG, OGG). Lengths are checked against the real size, so a forged index allocates nothing.
/// </summary>
sealed class BundleFile
{
    internal const string Heading = "bundle 1 ";

    readonly Dictionary<string, ReadOnlyMemory<byte>> assets = new(StringComparer.OrdinalIgnoreCase);

    readonly ReadOnlyMemory<byte> bytes;

    BundleFile(string name, ReadOnlyMemory<byte> bytes)
    {
        Name = name;
        this.bytes = bytes;
    }

    public string Name { get; }

    /// <summary>Tells this version of the bundle from all others.</summary>
    public string Version => field ??= $"{Name} {bytes.Length} {Crc.Of(bytes.Span)}";

    /// <summary>The paths with their extensions, in the order of the file.</summary>
    public IReadOnlyList<string> Paths { get; private set; } = [];

    public ReadOnlyMemory<byte>? this[string path] => assets.TryGetValue(path, out var content) ? content : default(ReadOnlyMemory<byte>?);

    /// <summary>Null if the bytes are no whole bundle.</summary>
    public static BundleFile? Read(ReadOnlyMemory<byte> file)
    {
        var index = file.Span;
        var heading = Encoding.UTF8.GetString(Line(ref index));
        if (!heading.StartsWith(Heading, StringComparison.Ordinal)) return null;

        var entries = new List<(string Path, int Length)>();
        long total = 0;
        while (true)
        {
            if (index.IndexOf((byte)'\n') < 0) return null;
            var line = Line(ref index);
            if (line.IsEmpty) break;

            var tab = line.IndexOf((byte)'\t');
            if (tab <= 0 || !int.TryParse(line[(tab + 1)..], out var length) || length < 0) return null;
            entries.Add((Encoding.UTF8.GetString(line[..tab]), length));
            total += length;
        }
        if (total != index.Length) return null;

        var bundle = new BundleFile(heading[Heading.Length..], file) { Paths = [.. entries.Select(entry => entry.Path)] };
        var start = file.Length - index.Length;
        foreach (var (path, length) in entries)
        {
            if (!bundle.assets.TryAdd(path, file.Slice(start, length))) return null;
            start += length;
        }
        return bundle;
    }

    static ReadOnlySpan<byte> Line(ref ReadOnlySpan<byte> rest)
    {
        var end = rest.IndexOf((byte)'\n');
        var line = end < 0 ? rest : rest[..end];
        rest = end < 0 ? [] : rest[(end + 1)..];
        return line;
    }
}
