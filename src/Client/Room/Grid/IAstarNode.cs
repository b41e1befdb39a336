namespace Varnel.Ostrel.Room;

/// <summary>A node of an A* search, which keeps the search's state for itself.</summary>
public interface IAstarNode : IEquatable<IAstarNode>
{
    /// <summary>What it costs to pass through.</summary>
    float Cost { get; }

    /// <summary>The cost of the best known way from the start, without this node's own.</summary>
    float GScore { get; set; }

    /// <summary>The estimate from here to the goal.</summary>
    float HCost { get; set; }

    AstarNodeStatus Status { get; set; }
    IAstarNode? Parent { get; set; }
}
