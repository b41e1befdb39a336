namespace Varnel.Ostrel.Server.World;

/// <summary>One gain or use of an item or currency. With the <see cref="OpeningBalance"/>, a player's entries add up to what they own.</summary>
public sealed class HistoryEntry : Document
{
    public string ItemId { get; set; } = "";

    /// <summary>Below zero for a use.</summary>
    public int Count { get; set; }
    public long At { get; set; }
    public Source Source { get; set; } = Source.Other;
}
