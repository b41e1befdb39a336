namespace Varnel.Ostrel;

/// <summary>Reports a few events for statistics. A desktop has no service that takes them, so they end in the developers' log.</summary>
public static class UserEventTracker
{
    static readonly Dictionary<UserEvent, string> EventToAttributionToken = new()
    {
        [UserEvent.ChargeVozi] = "qm4tzv",
        [UserEvent.PromoInitUser] = "bx7kwe",
        [UserEvent.CheckReconversion] = "tj2nvo",
        [UserEvent.CheckReconversionLv10] = "gz8mqc",
        [UserEvent.AchieveLv5] = "wd3hxk",
        [UserEvent.AchieveLv10] = "vu6rjl",
        [UserEvent.AchieveLv15] = "zc9wgp",
        [UserEvent.AchieveLv20] = "kt5bvm",
        [UserEvent.AchieveLv25] = "xe2jqr",
        [UserEvent.AchieveLv30] = "lo7vdg",
        [UserEvent.AchieveLv35] = "jw4ckz",
        [UserEvent.AchieveLv40] = "fy8tnb",
        [UserEvent.AchieveLv45] = "sq3gmx",
        [UserEvent.AchieveLv50] = "ub6zwt",
    };

    static string mycode = "";
    static bool isStarted;

    /// <summary>Takes each event's token with its parameters.</summary>
    public static Signal<string> Sent { get; } = new();

    public static bool EnableAttributionTracking { get; set; } = true;

    public static void Start()
    {
        if (!isStarted) Q7Debug.Logger.Log("event tracking has started");
        isStarted = true;
    }

    /// <summary>The token itself stays out of the log: whoever has it can send pushes to the device.</summary>
    public static void SetPushToken(string token) => Q7Debug.Logger.Log("event tracking has the push token");

    public static void SetUserID(ulong mid, string code) => mycode = code;

    public static void TrackEvent(UserEvent what) => Send(what, "");

    public static void TrackPurchase(string productId, string currency, double price) => Send(UserEvent.ChargeVozi, $" {price} JPY");

    public static void LevelUpEvent(int level)
    {
        if (level is >= 5 and <= 50 && level % 5 == 0) TrackEvent(UserEvent.AchieveLv5 + (level / 5 - 1));
    }

    static void Send(UserEvent what, string more)
    {
        if (!EnableAttributionTracking || !EventToAttributionToken.TryGetValue(what, out var token)) return;

        var line = token + (mycode == "" ? "" : $" mycode={mycode}") + more;
        Q7Debug.Logger.Log($"event {line}");
        Sent.Raise(line);
    }
}
