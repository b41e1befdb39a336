namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto;

/// <summary>What pages and comments have in common.</summary>
public sealed class NoteEntry
{
    /// <summary>0 for the game itself.</summary>
    public long Writer { get; set; }
    public long CreatedAt { get; set; }
    public string Text { get; set; } = "";
    public List<Attachment> Items { get; set; } = [];

    /// <summary>One for each player at most, oldest first.</summary>
    public List<Stamp> Stamps { get; set; } = [];

    /// <summary>Those who have taken a stamp back. Their next one doesn't count for the writer's quests again.</summary>
    public List<long> UnstampedBy { get; set; } = [];
    public List<long> ReportedBy { get; set; } = [];

    public sealed record Attachment(string Id, PeloraNoteExchangeItemType Side = PeloraNoteExchangeItemType.All);

    public sealed record Stamp(long By, ReactionType Kind);
}
