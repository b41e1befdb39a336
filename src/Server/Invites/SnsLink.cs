namespace Varnel.Ostrel.Server.Invites;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>How a player stands with the social networks. Following needs the link, and ends with it.</summary>
public sealed class SnsLink : Document
{
    public bool Linked { get; set; }
    public bool Follows { get; set; }

    /// <summary>Outlasts the link, so that linking anew brings nothing sooner.</summary>
    public long NextReward { get; set; }

    /// <summary>The networks whose one reward has been paid.</summary>
    public HashSet<SNSType> Visited { get; set; } = [];

    /// <summary>A reward has been sent that the social screen has yet to tell of.</summary>
    public bool HasNews { get; set; }
}
