/*
 * Takes the calls of VeskService and does nothing with them but write a line to Logger.
 */
namespace Varnel.Ostrel;

/// <summary>Stands in for the phone's own services, which a desktop lacks. Calls are logged, never with their settings.</summary>
public static class VeskSdkBridge
{
    public const string QUEST_ACTION_TYPE_DAILY = "D", QUEST_ACTION_TYPE_TASK = "T";

    /// <summary>
    /// Null until VeskService.Initialize sets it; calls before that are dropped silently.
    /// </summary>
    public static ILogger? Logger { get; set; }

    public static void initialize(int appId) => Log($"initialize {appId}");

    /// <summary>
    /// The id is left out of the line, so that it doesn't get into the log.
    /// </summary>
    public static void setUserId(string userId) => Log("setUserId");

    /// <summary>
    /// As this is false, VeskService.showVeskContent never gets to showContentView.
    /// </summary>
    public static bool canOpenContentView() => false;

    public static void showContentView() => Log("showContentView");

    public static void dismissContentView() => Log("dismissContentView");

    public static void performAction(string actionId, string actionType, int completionCount) =>
        Log($"performAction {actionId} {actionType} {completionCount}");

    public static void onApplicationWillEnterForeground() => Log("onApplicationWillEnterForeground");

    public static void onApplicationDidEnterBackground() => Log("onApplicationDidEnterBackground");

    static void Log(string call) => Logger?.Log(call);
}
