/*
 * Holds the shared logger, a DevelopLogger until Initialize chooses. Initialize replaces the
 * object, so whoever kept the earlier one goes on writing to that.
 */
namespace Varnel.Ostrel;

/// <summary>The logger that others are handed.</summary>
public static class Q7Debug
{
    public const string ErrorTag = "<color=#ff0000>[err]</color>";
    public const string WarningTag = "<color=#ffff00>[warn]</color>";

    public static ILogger Logger { get; set; } = new DevelopLogger();

    public static void Initialize(bool develop) => Logger = develop ? new DevelopLogger() : new EmptyLogger();
}
