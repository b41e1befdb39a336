namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Server.World;

/// <summary>When a neighbour last asked the player whose number is the id to be friends.</summary>
sealed class LastRequest : Document
{
    public long At { get; set; }
}
