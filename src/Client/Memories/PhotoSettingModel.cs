/*
 * Keeps settings as they are shown, changes that the server has not yet confirmed, and
 * currentSetting as the server's last known state. SetSetting works at once and only locally,
 * raising a signal for each value; UpdateSettingAsync sends the result later and forgets a change
 * only after success. LoadSettingAsync may run in between, since it leaves pending changes alone.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.MemoriesPhotoSetting;

public sealed class PhotoSettingModel(INetworkHandler networkHandler) : IPhotoSettingModel, IPlayerData
{
    static readonly MemoriesPhotoSettingType[] types =
        [.. Enum.GetValues<MemoriesPhotoSettingType>().Where(type => type != MemoriesPhotoSettingType.None)];

    readonly Dictionary<MemoriesPhotoSettingType, bool> settings = types.ToDictionary(type => type, _ => true);
    readonly Dictionary<MemoriesPhotoSettingType, bool> changes = [];
    readonly Signal<(MemoriesPhotoSettingType, bool)> settingUpdated = new();

    /// <summary>What the server has, with keys unknown here.</summary>
    MemoriesPhotoSettingInfo? currentSetting;

    public bool IsLoaded => currentSetting != null;
    public IReadOnlyDictionary<MemoriesPhotoSettingType, bool> MemoriesPhotoTypeSetting => settings.ToDictionary();
    public Observable<(MemoriesPhotoSettingType Type, bool IsOn)> SettingUpdatedObservable => settingUpdated;

    public void Reset()
    {
        currentSetting = null;
        changes.Clear();
        foreach (var type in types) settings[type] = true;
    }

    /// <summary>Null when the server didn't answer. Changes not yet saved stay.</summary>
    public async Task<MemoriesPhotoSettingInfo?> LoadSettingAsync()
    {
        var reply = await networkHandler.TryCallAsync(
            to => new MemoriesPhotoSetting.MemoriesPhotoSettingClient(to).GetMemoriesPhotoSettingAsync(new Empty()));
        if (reply == null) return null;

        currentSetting = reply;
        currentSetting.SettingTypeMap.Remove(MemoriesPhotoSettingType.None.WireName());
        // A type that the server doesn't list counts as on. Types with a pending change are
        // skipped, or the reply would undo what the player has just chosen.
        foreach (var type in types.Except(changes.Keys))
            Write(type, !reply.SettingTypeMap.TryGetValue(type.WireName(), out var isOn) || isOn);
        return reply;
    }

    public void SetSetting(MemoriesPhotoSettingType type, bool isOn)
    {
        Change(type, isOn);
        // The two rules keep FriendLt24H from being on without Friend: switching Friend off takes
        // it along, and switching it on brings Friend back. Both values become pending and are
        // signalled.
        if (type == MemoriesPhotoSettingType.Friend && !isOn) Change(MemoriesPhotoSettingType.FriendLt24H, false);
        if (type == MemoriesPhotoSettingType.FriendLt24H && isOn) Change(MemoriesPhotoSettingType.Friend, true);
    }

    public async Task<bool> UpdateSettingAsync()
    {
        if (changes.Count == 0) return true;
        // The request is built on the server's message, so one must be loaded first.
        if (currentSetting == null && await LoadSettingAsync() == null) return false;

        // The player may flip a switch while the call runs, so what was sent is remembered apart
        // from changes.
        var sent = changes.ToDictionary();
        // A clone, so that currentSetting still tells the server's state if the call fails.
        var request = currentSetting!.Clone();
        foreach (var (type, isOn) in settings) request.SettingTypeMap[type.WireName()] = isOn;
        var reply = await networkHandler.TryCallAsync(
            to => new MemoriesPhotoSetting.MemoriesPhotoSettingClient(to).UpdateMemoriesPhotoSettingAsync(request), repeatable: true);
        if (reply == null) return false;

        currentSetting = request;
        // If Friend was sent as off and is on again by now, the values differ and the change stays
        // for the next save.
        foreach (var (type, isOn) in sent)
            if (changes.TryGetValue(type, out var latest) && latest == isOn) changes.Remove(type);
        return true;
    }

    void Change(MemoriesPhotoSettingType type, bool isOn)
    {
        changes[type] = isOn;
        Write(type, isOn);
    }

    void Write(MemoriesPhotoSettingType type, bool isOn)
    {
        settings[type] = isOn;
        settingUpdated.Raise((type, isOn));
    }
}
