namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto;

/// <summary>What the player wants to be told outside the game.</summary>
public interface IUserNotificationSettingModel
{
    /// <summary>Empty until loaded. This object stays the same, as does the window.</summary>
    IReadOnlyDictionary<PushType, bool> PushTypeSetting { get; }
    BlockTimeData BlockTimeSetting { get; }

    /// <summary>What the settings screen doesn't offer.</summary>
    IReadOnlyList<PushType> HiddenTypes { get; }

    /// <summary>Tells what was loaded or saved.</summary>
    Observable<(BlockTimeData BlockTime, IReadOnlyDictionary<PushType, bool> Types)> SettingUpdatedObservable { get; }

    /// <summary>Null when the server didn't answer.</summary>
    Task<PushSettingInfo?> LoadSettingAsync();

    void SetSetting(PushType type, bool value);
    void SetSettingBlockTime(int hr, int min, bool isStartTime);
}
