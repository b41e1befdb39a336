/*
 * Keeps the player's notification switches and quiet hours in step with the server.
 * LoadSettingAsync fills them, the setters change them locally and mark them as unsaved, and
 * UpdateSettingAsync sends the whole set if it is marked. A load or a successful save is then
 * published. The dictionary and the window change in place, so whoever holds them also sees
 * changes that are not saved yet.
 */
namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto;

public sealed class UserNotificationSettingModel(INetworkHandler networkHandler) : IUserNotificationSettingModel, IPlayerData
{
    readonly Dictionary<PushType, bool> currentPushTypeSetting = [];
    readonly Signal<(BlockTimeData, IReadOnlyDictionary<PushType, bool>)> settingUpdatedSubject = new();

    bool dirty;

    public bool IsLoaded { get; private set; }
    public IReadOnlyDictionary<PushType, bool> PushTypeSetting => currentPushTypeSetting;
    public BlockTimeData BlockTimeSetting { get; } = new();
    public IReadOnlyList<PushType> HiddenTypes { get; private set; } = [];
    public Observable<(BlockTimeData BlockTime, IReadOnlyDictionary<PushType, bool> Types)> SettingUpdatedObservable =>
        settingUpdatedSubject;

    public void Reset()
    {
        currentPushTypeSetting.Clear();
        // A window from 0:00 to 0:00 holds nothing back: GetTimeAfterBlockTime asks for start <=
        // time < end, which no time meets when both are equal.
        SetBlockTime(0, 0, 0, 0);
        HiddenTypes = [];
        IsLoaded = dirty = false;
    }

    public async Task<PushSettingInfo?> LoadSettingAsync()
    {
        var reply = await networkHandler.TryCallAsync(to => new PushSetting.PushSettingClient(to).GetPushSettingAsync(new Empty()));
        // Without an answer everything stays as it was, unsaved changes included; an answer
        // overwrites them.
        if (reply == null) return null;

        // Gives each type an entry, off where the reply names none. The settings screen can then
        // look up its rows without a check, and an empty dictionary tells SettingHandler that
        // nothing has been loaded.
        foreach (var type in Enum.GetValues<PushType>())
            currentPushTypeSetting[type] = reply.PushTypeMap.TryGetValue(type.WireName(), out var on) && on;
        SetBlockTime(reply.BlockStartAtHr, reply.BlockStartAtMin, reply.BlockEndAtHr, reply.BlockEndAtMin);
        HiddenTypes = reply.HiddenTypeList;
        IsLoaded = true;
        dirty = false;
        Publish();
        return reply;
    }

    /// <summary>False when the changes are still to be saved.</summary>
    public async Task<bool> UpdateSettingAsync()
    {
        // Having nothing to save counts as success and costs no request.
        if (!dirty) return true;
        // Else switches never seen would be saved as off.
        if (!IsLoaded) return false;

        var request = new PushSettingInfo
        {
            BlockStartAtHr = BlockTimeSetting.StartAtHr,
            BlockStartAtMin = BlockTimeSetting.StartAtMin,
            BlockEndAtHr = BlockTimeSetting.EndAtHr,
            BlockEndAtMin = BlockTimeSetting.EndAtMin,
            HiddenTypeList = { HiddenTypes },
            PushTypeMap = { currentPushTypeSetting.ToDictionary(setting => setting.Key.WireName(), setting => setting.Value) },
        };
        var reply = await networkHandler.TryCallAsync(
            to => new PushSetting.PushSettingClient(to).UpdatePushSettingAsync(request), repeatable: true);
        // The mark stays set, so a later call sends the settings again.
        if (reply == null) return false;

        dirty = false;
        Publish();
        return true;
    }

    public void SetSetting(PushType type, bool value)
    {
        currentPushTypeSetting[type] = value;
        dirty = true;
    }

    public void SetSettingBlockTime(int hr, int min, bool isStartTime)
    {
        if (isStartTime)
        {
            BlockTimeSetting.StartAtHr = hr;
            BlockTimeSetting.StartAtMin = min;
        }
        else
        {
            BlockTimeSetting.EndAtHr = hr;
            BlockTimeSetting.EndAtMin = min;
        }
        dirty = true;
    }

    void SetBlockTime(int startHr, int startMin, int endHr, int endMin)
    {
        BlockTimeSetting.StartAtHr = startHr;
        BlockTimeSetting.StartAtMin = startMin;
        BlockTimeSetting.EndAtHr = endHr;
        BlockTimeSetting.EndAtMin = endMin;
    }

    void Publish() => settingUpdatedSubject.Raise((BlockTimeSetting, PushTypeSetting));
}
