namespace Varnel.Ostrel.Server.Quests;

using Varnel.Ostrel.Server.World;

/// <summary>How far a player has come with one quest, in the last run of it that they took part in.</summary>
public sealed class QuestState : Document
{
    public int Round { get; set; }

    /// <summary>Of daily and special quests. Missions go by the player's <see cref="TaskCounts"/>.</summary>
    public int Count { get; set; }

    /// <summary>The gain that the client hasn't heard of yet.</summary>
    public int Unreported { get; set; }
    public bool IsClaimed { get; set; }
}
