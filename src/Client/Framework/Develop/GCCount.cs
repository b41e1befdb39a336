namespace Corvel.Develop;

/// <summary>Collections since it was made.</summary>
public sealed class GCCount : IContent<string>
{
    readonly int prevCount = GC.CollectionCount(0);

    public string GetValue() => $"GC count: {GC.CollectionCount(0) - prevCount}";
}
