namespace Varnel.Ostrel.Server.Stores;

using Varnel.Ostrel.Server.World;

/// <summary>How many badges a player had when they last saw the Zorido store.</summary>
public sealed class SeenBadges : Document
{
    public int Count { get; set; }
}
