namespace Engine;

using System.Text;

/// <summary>
/// The bytes of a bundle: a heading line with its name, one line "path TAB length" for each asset, an empty line, then the assets one after
/// another. Asset files keep their natural form (XML, PNG, OGG).
/// Lengths are checked against the real size, so a forged index allocates nothing.
/// </summary>
sealed class BundleFile
{
    internal const string Heading = "bundle 1 ";

    /// <summary>Bytes of a bundle's index: as many are read at first, and the most that there may be.</summary>
    const int UsualIndex = 1 << 13, LongestIndex = 1 << 18;

    const int ChecksumPart = 1 << 16;

    readonly Dictionary<string, (int Start, int Length)> assets = new(StringComparer.OrdinalIgnoreCase);
    readonly Reader read;
    readonly int size;
    uint? checksum;

    BundleFile(string name, int size, Reader read)
    {
        Name = name;
        this.size = size;
        this.read = read;
    }

    delegate ReadOnlyMemory<byte> Reader(int start, int length);

    public string Name { get; }

    /// <summary>Distinguishes this version of the bundle from all others.</summary>
    public string Version => field ??= $"{Name} {size} {Checksum}";

    public uint Checksum => checksum ??= Sum();

    /// <summary>The paths with their extensions, in the order of the file.</summary>
    public IReadOnlyList<string> Paths { get; private set; } = [];

    public ReadOnlyMemory<byte>? this[string path] =>
        assets.TryGetValue(path, out var asset) ? read(asset.Start, asset.Length) : default(ReadOnlyMemory<byte>?);

    /// <summary>Reads the asset whenever it is needed, so that nobody has to hold its bytes.</summary>
    public Texture.FileReader? ReaderOf(string path) =>
        assets.TryGetValue(path, out var asset) ? most => read(asset.Start, Math.Min(most, asset.Length)) : null;

    /// <summary>Null if the bytes are no whole bundle.</summary>
    public static BundleFile? Read(ReadOnlyMemory<byte> file) => Read(file.Span, file.Length, file.Slice);

    /// <summary>Keeps the file open and reads each asset when it is asked for, so that the others take no memory.</summary>
    public static BundleFile? Open(string path)
    {
        var file = File.OpenHandle(path, share: FileShare.Read | FileShare.Delete);
        var size = checked((int)RandomAccess.GetLength(file));
        return Read(ReadPart(0, Math.Min(size, UsualIndex)).Span, size, ReadPart)
            ?? Read(ReadPart(0, Math.Min(size, LongestIndex)).Span, size, ReadPart);

        ReadOnlyMemory<byte> ReadPart(int start, int length)
        {
            var part = GC.AllocateUninitializedArray<byte>(length);
            return RandomAccess.Read(file, part, start) == length ? part : throw new EndOfStreamException(path);
        }
    }

    public bool Has(string path) => assets.ContainsKey(path);

    uint Sum()
    {
        var crc = 0u;
        for (var start = 0; start < size; start += ChecksumPart)
            crc = Crc.Of(read(start, Math.Min(ChecksumPart, size - start)).Span, before: crc);
        return crc;
    }

    static BundleFile? Read(ReadOnlySpan<byte> head, int size, Reader read)
    {
        var index = head;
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
        var start = head.Length - index.Length;
        if (start + total != size) return null;

        var bundle = new BundleFile(heading[Heading.Length..], size, read) { Paths = [.. entries.Select(entry => entry.Path)] };
        foreach (var (path, length) in entries)
        {
            if (!bundle.assets.TryAdd(path, (start, length))) return null;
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
