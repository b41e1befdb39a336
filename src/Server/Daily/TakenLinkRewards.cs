namespace Varnel.Ostrel.Server.Daily;

using Varnel.Ostrel.Server.World;

/// <summary>The links whose presents a player has got.</summary>
public sealed class TakenLinkRewards : Document
{
    public List<string> Ids { get; set; } = [];
}
