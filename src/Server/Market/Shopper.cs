namespace Varnel.Ostrel.Server.Market;

using Varnel.Ostrel.Server.World;

/// <summary>The stalls that a player knows, by their keepers, the latest first.</summary>
public sealed class Shopper : Document
{
    public List<long> Favourites { get; set; } = [];
    public List<long> Visited { get; set; } = [];

    /// <summary>Where the round of the friends' stalls goes on.</summary>
    public long LastFriend { get; set; }
}
