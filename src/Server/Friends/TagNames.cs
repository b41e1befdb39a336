namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The names that a player has given to tags.</summary>
public sealed class TagNames : Document
{
    public Dictionary<FriendTagID, string> Names { get; set; } = [];
}
