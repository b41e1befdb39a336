namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Server.World;

/// <summary>A player's link to the social network. Following needs it, and ends with it.</summary>
public sealed class SnsLink : Document
{
    public bool Linked { get; set; }
    public bool Follows { get; set; }
}
