namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto.AppTracking;

/// <summary>A desktop has no advertising id, which counts as a player who allows no tracking.</summary>
public static class AdsHelper
{
    const string none = "00000000-0000-0000-0000-000000000000";

    public static bool AllowTracking => false;

    /// <summary>Null where the system doesn't ask about tracking.</summary>
    public static AppTrackingStatusEnum? TrackingStatus => null;

    /// <summary>Ends when the system's question has been answered; here there is none.</summary>
    public static Task RequestTrackingAsync() => Task.CompletedTask;

    public static void GetAdsId(Action<string> callback) => callback(none);

    /// <summary>Only some phones ask the player for leave to track; here no answer ever comes.</summary>
    public static void RequestTracking(Action<int> onStatus) => Log.Note("App tracking is not supported on this platform.");

    public static bool IsEmpty(string? id) => id is null or "" or none;
}
