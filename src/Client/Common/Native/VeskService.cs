/*
 * Passes player actions and changes of focus on to VeskSdkBridge. Initialize comes first, because
 * the bridge has no logger before it and drops what it is told. The static methods need no
 * instance, while the focus reports need a created component.
 */
namespace Varnel.Ostrel;

/// <summary>Reports what the player did to the phone's own services, and when the game comes to the front.</summary>
public sealed class VeskService : Component
{
    /// <summary>
    /// The count is the entry's own and no tally of calls: one actionPlayed(WateringDaily) sends
    /// "Q7_WATER_5", "D" and 5.
    /// </summary>
    static readonly Dictionary<VeskActionType, VeskAction> VeskActionValue = new()
    {
        [VeskActionType.TutorialClear] = new("Q7_START", VeskSdkBridge.QUEST_ACTION_TYPE_TASK, 1),
        [VeskActionType.WateringDaily] = new("Q7_WATER_5", VeskSdkBridge.QUEST_ACTION_TYPE_DAILY, 5),
        [VeskActionType.DressupDaily] = new("Q7_WEAR_CHANGE", VeskSdkBridge.QUEST_ACTION_TYPE_DAILY, 1),
        [VeskActionType.PotLayoutDaily] = new("Q7_NESTAVAL_CHANGE", VeskSdkBridge.QUEST_ACTION_TYPE_DAILY, 1),
    };

    /// <summary>
    /// Static, so a second component's Initialize keeps the first one's logger and app id.
    /// </summary>
    static bool sVeskInitialized;

    [FromTemplate] int mConfigAppidForAndroid;

    sealed record VeskAction(string key, string type, int count);

    public void Initialize(ILogger logger)
    {
        if (sVeskInitialized) return;

        sVeskInitialized = true;
        // Set before the next line, or the initialize call would go unlogged.
        VeskSdkBridge.Logger = logger;
        // With an id of 0 only this call is skipped; the logger stays set.
        if (mConfigAppidForAndroid > 0) VeskSdkBridge.initialize(mConfigAppidForAndroid);
    }

    public static void setUserId(string userId) => VeskSdkBridge.setUserId(userId);

    public static void showVeskContent()
    {
        if (VeskSdkBridge.canOpenContentView()) VeskSdkBridge.showContentView();
    }

    public static void dismissVeskContent() => VeskSdkBridge.dismissContentView();

    public static void actionPlayed(VeskActionType type)
    {
        // A type without an entry, such as None, is ignored.
        if (VeskActionValue.TryGetValue(type, out var action)) VeskSdkBridge.performAction(action.key, action.type, action.count);
    }

    protected override void OnCreate()
    {
        // AddTo ties both subscriptions to this component's life.
        Device.Focused.Subscribe(_ => VeskSdkBridge.onApplicationWillEnterForeground()).AddTo(this);
        Device.Paused.Subscribe(_ => VeskSdkBridge.onApplicationDidEnterBackground()).AddTo(this);
    }
}
