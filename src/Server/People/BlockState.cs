namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Server.World;

/// <summary>Whom a player keeps away, each list oldest first. <see cref="Blocks"/> changes it.</summary>
public sealed class BlockState : Document
{
    /// <summary>Left out of the player's lists; they notice nothing and stay friends.</summary>
    public List<long> Hidden { get; set; } = [];
    public List<long> Blocked { get; set; } = [];

    /// <summary>Whether whoever blocks the player is blocked in return.</summary>
    public bool AutoBlocks { get; set; }

    /// <summary>Blocked in return; neither listed nor counted.</summary>
    public List<long> AutoBlocked { get; set; } = [];

    public bool ShutsOut(long other) => Blocked.Contains(other) || AutoBlocked.Contains(other);
}
