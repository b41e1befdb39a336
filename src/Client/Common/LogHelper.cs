namespace Varnel.Ostrel;

/// <summary>The switch of the network's log. It stays off in this build, where calls carry the player's tokens.</summary>
public static class LogHelper
{
    public static bool IsOutput() => false;

    public static void SetOutputLog(bool output) { }
}
