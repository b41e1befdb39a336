namespace Corvel.Develop;

/// <summary>Rows added while one is open stay when their page is cleared. The first to be disposed ends all.</summary>
public sealed class ForceAddScope : IDisposable
{
    public ForceAddScope() => forceAdd = true;

    internal static bool forceAdd { get; private set; }

    public void Dispose() => forceAdd = false;
}
