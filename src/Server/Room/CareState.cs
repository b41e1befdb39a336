namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>What a player's avatars need, one after another. New avatars have the needs that the rules name.</summary>
public sealed class CareState : Document
{
    public List<CareType> Needs { get; set; } = [];
    public int Step { get; set; }

    /// <summary>The need of this step comes no sooner.</summary>
    public long DueAt { get; set; }

    /// <summary>The day on which a pass last refilled the energy.</summary>
    public DateOnly RecoveredOn { get; set; }
}
