namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Server.World;

/// <summary>What happens only once in a player's room.</summary>
public sealed class HomeState : Document
{
    public bool HasArrived { get; set; }

    /// <summary>The contact items whose first animation has played.</summary>
    public HashSet<string> ShownContactItems { get; set; } = [];
}
