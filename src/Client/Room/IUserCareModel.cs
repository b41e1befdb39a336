namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Proto;

/// <summary>What the avatars need, and the items that they keep on meanwhile.</summary>
public interface IUserCareModel
{
    CareType CurrentStatus { get; }

    /// <summary>The avatar that doesn't take the lead at the toilet; each sleep changes it.</summary>
    int LastToiletIndex { get; }

    /// <summary>The need that the room has told of last.</summary>
    CareType LastDisplayCareType { get; set; }

    /// <summary>Tells the present need, then each change.</summary>
    Observable<CareType> UpdateObservable { get; }

    /// <summary>
    /// Asks again for needs and locks that the server has refused to tell, or told before the clock was set back. False if it still does.
    /// </summary>
    Task<bool> LoadMissingAsync();

    /// <summary>Meets the need with an item of the room; null when the server didn't take it.</summary>
    Task<UserActionReward?> CareAsync(string itemId);

    /// <summary>Looks at the clock again, as after a time in the background.</summary>
    void RefreshStatus();

    CareStatus GetCurrentStatus();

    /// <summary>Like <see cref="GetCurrentStatus"/>, with the list from before the last care.</summary>
    CareStatus GetOldStatus();

    /// <summary>The subscription can still fill up the energy today.</summary>
    bool IsEnabledRecoveryEnergy { get; set; }
    Task<bool> TryRecoveryEnergyBySubscription();

    PelorinOverheadType GetPelorinOverheadType(CareType careType, NoticeType noticeType);

    /// <summary>The kinds of items that all stay on.</summary>
    IReadOnlyDictionary<AllLockType, bool> CareEquipLockItemTypes { get; }

    /// <summary>For each avatar the items that stay on.</summary>
    IReadOnlyList<IReadOnlyList<string>> CareEquipLockItems { get; }

    /// <summary>Sets kinds and, for each avatar, items.</summary>
    Task UpdateEquipLockSettingAsync(
        IReadOnlyDictionary<AllLockType, bool> itemTypeSettings, IReadOnlyList<IReadOnlyDictionary<string, bool>> itemIdSettings);
}
