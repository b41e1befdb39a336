namespace Engine;

using System.Text;

/// <summary>Collects assets and writes them as a bundle, which the game loads by <see cref="Bundle"/>.</summary>
/// <param name="name">Assets of other bundles refer to this one's as "name:asset".</param>
public sealed class BundleWriter(string name)
{
    readonly SortedDictionary<string, ReadOnlyMemory<byte>> assets = new(StringComparer.OrdinalIgnoreCase);

    public ReadOnlyMemory<byte>? this[string path] => assets.TryGetValue(path, out var content) ? content : default(ReadOnlyMemory<byte>?);

    /// <summary>A path with its extension, such as "kit/button.xml"; what stands before the extension is the asset's name.</summary>
    public void Add(string path, ReadOnlyMemory<byte> content)
    {
        if (path.Length == 0 || path.AsSpan().ContainsAny('\t', '\n', '\r'))
            throw new ArgumentException($"'{path}' can't name an asset", nameof(path));
        if (!assets.TryAdd(path, content)) throw new ArgumentException($"'{path}' is there twice", nameof(path));
    }

    /// <summary>A sound with its takes, of which most have one: "hum.ogg", "hum.2.ogg" and so on.</summary>
    public void AddSound(string name, IEnumerable<byte[]> takes)
    {
        foreach (var (index, take) in takes.Index()) Add(TakePath(name, index), take);
    }

    internal static string TakePath(string name, int index) => index == 0 ? $"{name}.ogg" : $"{name}.{index + 1}.ogg";

    public byte[] ToArray()
    {
        var index = new StringBuilder(BundleFile.Heading).Append(name).Append('\n');
        foreach (var (path, content) in assets) index.Append(path).Append('\t').Append(content.Length).Append('\n');
        index.Append('\n');

        using var file = new MemoryStream();
        file.Write(Encoding.UTF8.GetBytes(index.ToString()));
        foreach (var content in assets.Values) file.Write(content.Span);
        return file.ToArray();
    }
}
