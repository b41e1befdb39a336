namespace Varnel.Ostrel.Server;

/// <summary>Where a new player begins.</summary>
public enum NewPlayer
{
    Tutorial,
    Room,
}
