namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;

/// <summary>Whose photos the player's avatars may appear in.</summary>
public interface IPhotoSettingModel
{
    /// <summary>A copy of the present values.</summary>
    IReadOnlyDictionary<MemoriesPhotoSettingType, bool> MemoriesPhotoTypeSetting { get; }

    /// <summary>Tells each value that was set, also one that was so before.</summary>
    Observable<(MemoriesPhotoSettingType Type, bool IsOn)> SettingUpdatedObservable { get; }

    /// <summary>New friends are friends too: some values change with another.</summary>
    void SetSetting(MemoriesPhotoSettingType type, bool isOn);

    /// <summary>False when the changes are still to be saved.</summary>
    Task<bool> UpdateSettingAsync();
}
