namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Server.World;

/// <summary>What a player has done in one run of the memory event.</summary>
public sealed class MemoryProgress : Document
{
    public int OpenCount { get; set; }

    /// <summary>The themes that have been opened.</summary>
    public HashSet<int> Stamps { get; set; } = [];

    /// <summary>The last memory's theme, which can be drawn until its end.</summary>
    public int ThemeId { get; set; }
    public long End { get; set; }
}
