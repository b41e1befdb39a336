namespace Varnel.Ostrel;

/// <summary>The values that outlive the program: each player's own, and a few of the device's.</summary>
public sealed class UserPrefs(string decryptKey) : Corvel.UserPrefs<LocalSaveKey>(
    decryptKey, salt: "Varnel.Ostrel.LocalSaveKey",
    ofDevice:
    [
        LocalSaveKey.VolumeSe, LocalSaveKey.VolumeBgm, LocalSaveKey.VolumeVoice, LocalSaveKey.MasterChecksumV2, LocalSaveKey.EventSkinTitle,
    ]);
