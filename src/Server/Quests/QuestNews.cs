namespace Varnel.Ostrel.Server.Quests;

using Varnel.Ostrel.Server.World;

/// <summary>Which new quests a badge has already announced to the player.</summary>
public sealed class QuestNews : Document
{
    public DateOnly Daily { get; set; }

    /// <summary>When the newest announced special quests began.</summary>
    public long Special { get; set; }
}
