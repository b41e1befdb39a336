namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Server.World;

/// <summary>The friends at whom a player has yelled on one day.</summary>
public sealed class YellDay : Document
{
    public DateOnly Day { get; set; }
    public List<long> SentTo { get; set; } = [];
}
