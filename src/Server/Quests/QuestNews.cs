namespace Varnel.Ostrel.Server.Quests;

using Varnel.Ostrel.Server.World;

/// <summary>Which quests the player knows of.</summary>
public sealed class QuestNews : Document
{
    /// <summary>The player has looked at the daily quests at least once.</summary>
    public bool HasOpened { get; set; }

    /// <summary>The day of that first look. Whoever began without the guidance has none.</summary>
    public DateOnly FirstDay { get; set; }

    /// <summary>The day whose quests a badge has announced.</summary>
    public DateOnly Daily { get; set; }

    /// <summary>When the newest announced special quests began.</summary>
    public long Special { get; set; }
}
