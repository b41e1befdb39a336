namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Server.World;

/// <summary>
/// When the player last began a list of friends. A friend who signs in later would otherwise jump to a page already read.
/// </summary>
sealed class FirstPage : Document
{
    public long At { get; set; }
}
