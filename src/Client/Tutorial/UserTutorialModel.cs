/*
 * Holds the player's tutorial flags as the server knows them and derives the current step from
 * them. Loads end in FetchFlagsAsync, which replaces both flag sets; updates end in UpdateAsync,
 * which adds a flag only once the server has replied. Both then call UpdateStep, so Step always
 * follows from the finished flags and is not set by callers. The feature checks of this class read
 * the same sets and the install version.
 */
namespace Varnel.Ostrel.Tutorial;

using Google.Protobuf.Collections;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Tutorial;

public sealed partial class UserTutorialModel(
    INetworkHandler network, UserPrefs localData, TemporaryData tempData, IUserLevel userLevel, SettingMasterRepository settingMaster,
    IQuestMasterHolder questMaster, IUserItemModel userItem, ITreeMasterHolder treeMaster)
    : IUserTutorialModel, IPlayerData
{
    const double ReloadInterval = 0.5;

    /// <summary>
    /// Only these flags count towards Step. Unknown has no entry, so it can't be reported as
    /// finished.
    /// </summary>
    static readonly Dictionary<TutorialStep, TutorialFlag> stepToFlag = new()
    {
        [TutorialStep.FashionPreset] = TutorialFlag.FirstTutorialFashionPreset,
        [TutorialStep.Naming] = TutorialFlag.FirstTutorialName,
        [TutorialStep.Gacha] = TutorialFlag.FirstTutorialGachaV2,
        [TutorialStep.DressUp] = TutorialFlag.FirstTutorialDressUp,
        [TutorialStep.PotPreset] = TutorialFlag.FirstTutorialRearrange,
        [TutorialStep.FirstWatering] = TutorialFlag.FirstTutorialWater,
        [TutorialStep.VisitWatering] = TutorialFlag.FirstTutorialWaterOthers,
        [TutorialStep.SecondWatering] = TutorialFlag.FirstTutorialWater2,
        [TutorialStep.Care] = TutorialFlag.FirstTutorialCare,
        [TutorialStep.FirstMyPot] = TutorialFlag.FirstTutorialMyPot,
    };

    /// <summary>
    /// The order is the priority: if both a gacha and an exchange qualify, Gacha is reported.
    /// </summary>
    static readonly (TemporaryKey Key, ReviewCondition Condition)[] reviewConditions =
    [
        (TemporaryKey.GetItemSRByGacha, ReviewCondition.Gacha),
        (TemporaryKey.GetItemSRByLuckyBag, ReviewCondition.LuckyBag),
        (TemporaryKey.SuccessedExchange, ReviewCondition.Exchange),
    ];

    readonly HashSet<TutorialFlag> done = [], mayStart = [];

    bool dirty = true;
    Task? loading;
    /// <summary>
    /// The lowest value lets the next load through whatever the clock says.
    /// </summary>
    double lastLoadTime = double.MinValue;

    public TutorialStep Step { get; private set; }
    /// <summary>
    /// True from Care on, thus before FirstMyPot is finished.
    /// </summary>
    public bool Completed => Step >= TutorialStep.Care;

    /// <summary>With which guidance the player began.</summary>
    public TutorialVersion InstallVersion { get; private set; }

    public bool IsCompleted(TutorialFlag flag) => done.Contains(flag);

    public bool CanStarted(TutorialFlag flag) => mayStart.Contains(flag);

    public void Reset()
    {
        dirty = true;
        loading = null;
        lastLoadTime = double.MinValue;
        Step = TutorialStep.Unknown;
        InstallVersion = default;
        done.Clear();
        mayStart.Clear();
        quenletMasterRemainTasks.Clear();
    }

    public void SetDirty() => dirty = true;

    /// <summary>Loads at most twice a second; whoever comes while it runs waits for the same answer.</summary>
    public Task LoadFlagAsync()
    {
        if (loading is { IsCompleted: false }) return loading;
        // Counted in seconds from the start of the last load: after one at 10.0, a call at 10.5
        // keeps the flags at hand and one at 10.6 fetches again.
        if (Time.Real - lastLoadTime <= ReloadInterval) return Task.CompletedTask;

        lastLoadTime = Time.Real;
        return loading = FetchFlagsAsync();
    }

    public async Task LoadFlagForInitAsync()
    {
        await LoadFlagAsync();
        if (Completed) UserEventTracker.TrackEvent(UserEvent.CheckReconversion);
    }

    /// <summary>
    /// If the interval holds the load back, dirty stays set and a later call fetches.
    /// </summary>
    public Task LoadFlagIsDirtyAsync() => dirty ? LoadFlagAsync() : Task.CompletedTask;

    /// <summary>
    /// True if the server has the step, also when it was finished before; the events below are then
    /// not sent again. False for a step without a flag or a call without a reply.
    /// </summary>
    public async Task<bool> UpdateStepAsync(TutorialStep step)
    {
        if (!stepToFlag.TryGetValue(step, out var flag)) return false;
        if (IsCompleted(flag)) return true;
        if (!await UpdateAsync(flag)) return false;

        if (step == TutorialStep.FirstMyPot)
        {
            UserEventTracker.TrackEvent(UserEvent.PromoInitUser);
            VeskService.actionPlayed(VeskActionType.TutorialClear);
            // Replaces the time that UpdateStep may have stored at Care, so the wait for photos
            // counts from here.
            SetClearTutorialTime(TimeUtility.CurrentUtc);
        }
        return true;
    }

    /// <summary>
    /// Flags from 10000 to 10999 are refused without a call; 9999 and 11000 go through.
    /// </summary>
    public async Task<bool> UpdateFlagAsync(TutorialFlag flag) => (int)flag is not (>= 10000 and <= 10999) && await UpdateAsync(flag);

    public bool TryGetEnableReviewCondition(out ReviewCondition condition)
    {
        var met = reviewConditions.Where(review => tempData.Get<bool>(review.Key)).ToList();
        // Gacha is a mere filler if nothing was met, so look at the result before using the
        // condition.
        condition = met.Count > 0 ? met[0].Condition : ReviewCondition.Gacha;
        return met.Count > 0;
    }

    public void ResetReviewConditions()
    {
        foreach (var (key, _) in reviewConditions) tempData.Remove(key);
    }

    public async Task<Empty?> ReportReviewActionAsync(ReviewAction action, ReviewCondition condition)
    {
        var request = new StoreReviewActionRequest { Action = action, Condition = condition };
        return await network.TryCallAsync(to => new Report.ReportClient(to).StoreReviewActionAsync(request));
    }

    async Task FetchFlagsAsync()
    {
        TutorialFlagReply reply;
        try
        {
            reply = await network.CallAsync(to => new Tutorial.TutorialClient(to).GetTutorialFlagAsync(new Empty()), repeatable: true);
        }
        catch (GrpcClientException)
        {
            // A failed load must not hold back the next try. The rethrow lets everyone who shares
            // the task see the failure, and the old flags stay.
            lastLoadTime = double.MinValue;
            throw;
        }

        dirty = false;
        InstallVersion = reply.Version;
        Replace(mayStart, reply.StartFlagMap);
        Replace(done, reply.FlagMap);
        // Has to follow the replacement of the finished flags, from which it reads.
        UpdateStep();
    }

    async Task<bool> UpdateAsync(TutorialFlag flag)
    {
        if (IsCompleted(flag)) return true;

        var request = new TutorialFlagRequest { Flag = flag };
        // Steps can follow each other faster than the guard allows, and none may be lost.
        var reply = await network.TryCallAsync(to => new Tutorial.TutorialClient(to).UpdateTutorialFlagV2Async(request), repeatable: true);
        if (reply == null) return false;

        // Added only after the reply, so that a failed update can be tried again instead of
        // passing as done.
        done.Add(flag);
        UpdateStep();
        return true;
    }

    void UpdateStep()
    {
        // The highest finished step wins, even over a gap: FashionPreset and Gacha without Naming
        // give Gacha. With none finished, the default is Unknown.
        Step = stepToFlag.Where(step => IsCompleted(step.Value)).Select(step => step.Key).DefaultIfEmpty().Max();
        // A finished player without a valid stored time gets the present one, and the wait for
        // photos starts now.
        if (Completed && ClearTutorialTime == null) SetClearTutorialTime(TimeUtility.CurrentUtc);
    }

    static void Replace(HashSet<TutorialFlag> flags, MapField<string, bool> map)
    {
        flags.Clear();
        // Names that don't parse to a flag are skipped, as are entries set to false.
        foreach (var (name, on) in map)
            if (on && WireNames.TryParse<TutorialFlag>(name, out var flag)) flags.Add(flag);
    }
}
