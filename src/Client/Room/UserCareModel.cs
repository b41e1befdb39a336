/*
 * Tracks what the avatars need next and carries out the player's care for them. Each new state
 * goes through UpdateStatus to RefreshStatus, which publishes the present need and sets a timer
 * for the next one, so observers hear of it without another call to the server. CareAsync sends
 * the item used, takes over the new state and hands out growth and rewards. The model also tracks
 * whether a subscriber may refill energy, and which icon stands over an avatar.
 */
namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;

public sealed partial class UserCareModel(
    INetworkHandler networkHandler, UserPrefs userPrefs, IUserAccountModel accountModel, Func<string, int, UserItemData> upsertItem,
    SettingMasterRepository masterSetting) : IUserCareModel, IPlayerData, IDisposable
{
    readonly Property<CareType> statusProperty = new(CareType.CareNone);
    readonly Signal<DateTime> reserveCareSubject = new();
    readonly Signal<(LevelInfo Level, AddExpInfo Exp, int Energy)> updateLevelSubject = new();
    /// <summary>
    /// Holds the one timer for the next need. A new assignment ends the one before, so an outdated
    /// need can't fire.
    /// </summary>
    readonly SerialDisposable nextNeed = new();

    CareUpdateStatus updateStatus = CareUpdateStatus.None;
    IReadOnlyList<CareType> oldList = [];
    DateTime recoveryToldOn;

    /// <summary>
    /// Until NextTime there is no need, whatever types the status lists.
    /// </summary>
    public CareType CurrentStatus => updateStatus.NextTime <= TimeUtility.CurrentUtc ? updateStatus.GetNextType() : CareType.CareNone;
    public CareType LastDisplayCareType { get; set; } = CareType.CareNone;

    /// <summary>A pass refills once a day, so yesterday's answer no longer holds.</summary>
    public bool IsEnabledRecoveryEnergy
    {
        // True either by the stored answer or because that answer is from another day. After a
        // refill it stays false for the rest of the day, and turns true the next day without
        // asking the server.
        get => accountModel.HasActiveSubscription.CurrentValue && (field || recoveryToldOn != Today);
        set
        {
            field = value;
            recoveryToldOn = Today;
        }
    }

    public int LastToiletIndex
    {
        get => userPrefs.GetInt(LocalSaveKey.LastToiletIndex);
        private set => userPrefs.SetInt(LocalSaveKey.LastToiletIndex, value);
    }

    public Observable<CareType> UpdateObservable => statusProperty;

    /// <summary>When the reminder of the next need is due, in the player's own time.</summary>
    public Observable<DateTime> ReserveCareObservable => reserveCareSubject;

    public Observable<(LevelInfo Level, AddExpInfo Exp, int Energy)> UpdateLevelObservable => updateLevelSubject;

    public void Reset()
    {
        nextNeed.Disposable = null;
        updateStatus = CareUpdateStatus.None;
        oldList = [];
        LastDisplayCareType = CareType.CareNone;
        statusProperty.Value = CareType.CareNone;
        IsEnabledRecoveryEnergy = false;
        ResetLocks();
    }

    public void Dispose()
    {
        nextNeed.Dispose();
        statusProperty.Dispose();
        reserveCareSubject.Clear();
        updateLevelSubject.Clear();
    }

    public async Task LoadAsync()
    {
        var reply = await networkHandler.TryCallAsync(to => new Care.CareClient(to).InfoV2Async(new Empty()));
        // Without a reply the former status and its timer stay.
        if (reply != null) UpdateStatus(new(reply));
    }

    public async Task<bool> LoadMissingAsync()
    {
        // Known also means plausible: with a CoolingTime of 3,600,000 milliseconds, a NextTime two
        // hours ahead makes the status load again.
        if (!IsStatusKnown) await LoadAsync();
        if (!areLocksLoaded) await LoadEquipLockSettingAsync();
        // Tells whether both parts are there now, also when nothing had to be loaded.
        return updateStatus != CareUpdateStatus.None && areLocksLoaded;
    }

    public void UpdateStatus(CareUpdateStatus status)
    {
        updateStatus = status;
        RefreshStatus();
    }

    public void RefreshStatus()
    {
        statusProperty.Value = CurrentStatus;
        // When the time comes the method runs again, finds NextTime reached, publishes the need
        // and clears the timer.
        nextNeed.Disposable = updateStatus.NextTime > TimeUtility.CurrentUtc
            ? TimeUtility.GetReachedObservable(updateStatus.NextTime).Subscribe(_ => RefreshStatus())
            : null;
    }

    public async Task<UserActionReward?> CareAsync(string itemId)
    {
        // Must come before the call, since the reply replaces the status that CurrentStatus reads.
        // The index wraps to 0 at MAX_AVORINNUM.
        if (CurrentStatus == CareType.CareSleep) LastToiletIndex = (LastToiletIndex + 1) % Q7Define.MAX_AVORINNUM;

        var reply = await networkHandler.TryCallAsync(to => new Care.CareClient(to).TakeV2Async(new ItemId { Id = itemId }));
        if (reply == null) return null;

        // Taken before UpdateStatus overwrites the types, so that GetOldStatus can still give the
        // state before this care.
        oldList = updateStatus.Types;
        // The cooling time is carried over from the present status, and IsStatusKnown depends on
        // it.
        UpdateStatus(new(reply, updateStatus.CoolingTime));
        userPrefs.SetBool(LocalSaveKey.ViewSubscriptionRecoveryEnergyIcon, true);
        var growth = reply.GrowthInfo;
        updateLevelSubject.Raise((growth.ChangedLevelInfo.CurrentInfo, growth.ExpInfo, growth.ChangedEnergyInfo.Energy));
        // Comes after UpdateStatus, as it announces the new NextTime.
        reserveCareSubject.Raise(updateStatus.NextTime.ToLocal());

        // Hidden rewards reach the player's items but not the returned reward.
        foreach (var hidden in reply.HiddenRewardList) upsertItem(hidden.ItemId, hidden.Qty);
        var reward = new UserActionReward();
        // The sequence is lazy and upserts as it is walked, so a second pass over it would upsert
        // the items again.
        foreach (var item in reply.VisibleRewardList.Select(visible => upsertItem(visible.ItemId, visible.Qty)))
            (item.Master?.Category == ItemCategory.EventTicket ? reward.EventTickets : reward.List).Add(item);
        return reward;
    }

    public CareStatus GetCurrentStatus() => updateStatus.ToStatus();

    public CareStatus GetOldStatus() => updateStatus.ToStatus(oldList);

    public async Task<bool> TryRecoveryEnergyBySubscription()
    {
        if (!accountModel.HasActiveSubscription.CurrentValue) return false;

        var reply = await networkHandler.TryCallAsync(to => new Care.CareClient(to).SubscriptionRecoveryEnergyAsync(new Empty()));
        if (reply == null) return false;

        accountModel.Energy.Value = reply.ChangedEnergyInfo.Energy;
        // Stamps today as the day of the answer, which takes the refill icon away until tomorrow.
        IsEnabledRecoveryEnergy = false;
        return true;
    }

    /// <summary>
    /// The first match wins: a notice about shared fruit covers a need, and a need covers the
    /// refill icon. If the master data has no water cost, IsTired compares with null and is false,
    /// so that icon stays away.
    /// </summary>
    public PelorinOverheadType GetPelorinOverheadType(CareType careType, NoticeType noticeType) => (careType, noticeType) switch
    {
        (_, NoticeType.SharingFruitPass) => PelorinOverheadType.SharingFruitPass,
        (_, NoticeType.SharingFruitTake) => PelorinOverheadType.SharingFruitTake,
        (CareType.CareToilet, _) => PelorinOverheadType.CareToilet,
        (CareType.CareBath, _) => PelorinOverheadType.CareBath,
        (CareType.CareSleep, _) => PelorinOverheadType.CareSleep,
        (CareType.CareFureai, _) => PelorinOverheadType.CareFureai,
        _ when IsEnabledRecoveryEnergy && IsTired() && userPrefs.GetBool(LocalSaveKey.ViewSubscriptionRecoveryEnergyIcon, true) =>
            PelorinOverheadType.RecoveryEnergy,
        _ => PelorinOverheadType.None,
    };

    /// <summary>A need further ahead than the avatars are ever content was told before the clock was set back.</summary>
    bool IsStatusKnown => updateStatus != CareUpdateStatus.None
        && (updateStatus.NextTime - TimeUtility.CurrentUtc).TotalMilliseconds <= updateStatus.CoolingTime;

    /// <summary>
    /// While the clock isn't valid this is the default date, the same as a recoveryToldOn never
    /// set, so no new day is assumed.
    /// </summary>
    static DateTime Today => TimeUtility.IsValid ? TimeUtility.CurrentDay : default;

    /// <summary>The energy is not enough to water once.</summary>
    bool IsTired() => accountModel.Energy.Value < masterSetting.Energy?.ConsumeSetting?.Water;
}
