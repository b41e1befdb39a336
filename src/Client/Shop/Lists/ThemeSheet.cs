namespace Varnel.Ostrel.Shop;

/// <summary>A list of themes over those on sale. It stands there at once, unless its opener lets it rise.</summary>
public abstract class ThemeSheet : AbstractSubLayer
{
    [FromTemplate] public LootboxThemeListUIUpdate Updater { get; private set; } = null!;

    protected override LayerTransitionType InTransitionType => LayerTransitionType.NONE;

    public Task DoTransition()
    {
        Transition(LayerTransitionType.BOTTOM_IN);
        return WaitTransition();
    }

    /// <summary>The player wants to leave.</summary>
    protected abstract void OnLeave();

    protected override void OnBack(BackReason reason)
    {
        if (IsStill) OnLeave();
    }
}
