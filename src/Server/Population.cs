namespace Varnel.Ostrel.Server;

/// <summary>How many neighbours live in the world.</summary>
public enum Population
{
    Nobody = 0,

    /// <summary>Only those who have a name and a voice of their own. They live in every larger world, too.</summary>
    Characters = 1,
    Town = 120,

    /// <summary>For paging and speed: each new player has many friends, and features add many of their things.</summary>
    Crowd = 300,
}
