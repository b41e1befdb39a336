namespace Varnel.Ostrel.Settings;

/// <summary>Which accessories the avatars keep on during care.</summary>
[Screen(SubLayerType.CareSettingLayer, LayerType.Front, LayerStyle.Page)]
public sealed class CareSettingLayer : AbstractSubLayer
{
    const int FramesForLayout = 3;

    [FromTemplate] EquipLockItemGroup[] itemGroups = [];
    [FromTemplate] ScrollView scroll = null!;

    Action? updateSettings;

    /// <param name="updateSettings">Runs at each change, for the window may close, and when the screen closes.</param>
    public void Setup(IReadOnlyList<string> pelorinNames, IReadOnlyList<string> pelorinThumbs, EquipLocks locks, Action updateSettings)
    {
        this.updateSettings = updateSettings;
        foreach (var group in itemGroups) group.Setup(locks, pelorinNames, pelorinThumbs);
        locks.Changed.Subscribe(_ => updateSettings()).AddTo(this);
        FitScrollAsync().Forget(Gone);
    }

    protected override Task OnClose(bool force)
    {
        updateSettings?.Invoke();
        return base.OnClose(force);
    }

    async Task FitScrollAsync()
    {
        await Wait.Frames(FramesForLayout, Gone);
        scroll.Vertical = scroll.Content.Rect.Height >= scroll.Box.Rect.Height;
    }
}
