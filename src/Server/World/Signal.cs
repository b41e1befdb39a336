namespace Varnel.Ostrel.Server.World;

/// <summary>Reply headers that make the client reload something.</summary>
public static class Signal
{
    public const string Notice = "q7-notice", Quest = "q7-quest", Tutorial = "q7-tutorial";
}
