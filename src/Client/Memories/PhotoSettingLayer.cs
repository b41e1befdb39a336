/*
 * Passes each tap on a switch to the setSetting action and brings values reported by
 * settingUpdated back onto the switches. Setup must come before the first tap, or the change would
 * be signalled without being set. The layer keeps no values itself and leaves the saving to
 * whoever hears UpdateSettingsObservable.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;

/// <summary>A switch for each kind of player in whose photos the avatars may appear.</summary>
[Screen(SubLayerType.PhotoSettingLayer, LayerType.Front, LayerStyle.Page)]
public sealed class PhotoSettingLayer : AbstractSubLayer
{
    [FromTemplate] List<PhotoSettingToggle> toggles = [];

    readonly Signal<Unit> updateSettings = new(), settingChanged = new(), closed = new();
    Action<MemoriesPhotoSettingType, bool>? setSetting;

    /// <summary>The settings are to be saved: at each change, for the window may close, and when the screen is left.</summary>
    public Observable<Unit> UpdateSettingsObservable => updateSettings;
    public Observable<Unit> SettingChangeObservable => settingChanged;
    public Observable<Unit> CloseObservable => closed;

    public void Setup(
        IReadOnlyDictionary<MemoriesPhotoSettingType, bool> photoSettings,
        Observable<(MemoriesPhotoSettingType Type, bool IsOn)> settingUpdated, Action<MemoriesPhotoSettingType, bool> setSetting)
    {
        this.setSetting = setSetting;
        foreach (var row in toggles)
        {
            // Setting without notice keeps a reported value from coming back through Change as if
            // the player had tapped. The dictionary must hold each row's type, or the lookup
            // throws.
            row.Toggle.SetIsOnWithoutNotify(photoSettings[row.Type]);
            settingUpdated.Where(change => change.Type == row.Type)
                .Subscribe(change => row.Toggle.SetIsOnWithoutNotify(change.IsOn)).AddTo(this);
        }
    }

    protected override Task OnOpen()
    {
        foreach (var row in toggles) row.Toggle.Changed.Subscribe(isOn => Change(row.Type, isOn)).AddTo(this);
        return base.OnOpen();
    }

    protected override Task OnClose(bool force)
    {
        updateSettings.Raise(Unit.Default);
        closed.Raise(Unit.Default);
        return base.OnClose(force);
    }

    void Change(MemoriesPhotoSettingType type, bool isOn)
    {
        // The value is set before the signals go out, so that a listener which saves at once finds
        // it.
        setSetting?.Invoke(type, isOn);
        settingChanged.Raise(Unit.Default);
        updateSettings.Raise(Unit.Default);
    }

    sealed class PhotoSettingToggle
    {
        [FromTemplate] public MemoriesPhotoSettingType Type { get; init; }
        [FromTemplate] public Q7Toggle Toggle { get; init; } = null!;
    }
}
