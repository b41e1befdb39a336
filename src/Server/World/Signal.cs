namespace Varnel.Ostrel.Server.World;

/// <summary>Headers by which a reply tells the client to load something anew.</summary>
public static class Signal
{
    public const string Notice = "q7-notice", Quest = "q7-quest", Tutorial = "q7-tutorial";
}
