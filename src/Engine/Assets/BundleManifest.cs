namespace Engine;

/// <summary>What the content server offers: every bundle with its hash and those that it needs.</summary>
public sealed class BundleManifest : Thing
{
    [FromTemplate] List<Entry> bundles = [];

    Dictionary<string, Entry>? byName;

    public IReadOnlyList<string> Bundles => [.. bundles.Select(entry => entry.Name)];

    /// <summary>All zeros for an unknown bundle.</summary>
    public Hash128 Hash(string bundle) => Find(bundle)?.Hash ?? default;

    public string[] Dependencies(string bundle) => Find(bundle)?.Needs ?? [];

    Entry? Find(string bundle) => (byName ??= bundles.ToDictionary(entry => entry.Name)).GetValueOrDefault(bundle);

    sealed class Entry
    {
        [FromTemplate] public string Name { get; init; } = null!;
        [FromTemplate] public Hash128 Hash { get; init; }
        [FromTemplate] public string[] Needs { get; init; } = [];
    }
}
