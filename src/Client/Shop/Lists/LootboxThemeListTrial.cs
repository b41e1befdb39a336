namespace Varnel.Ostrel.Shop;

/// <summary>The themes that offer the trial draw. Its owner closes it, after asking the player.</summary>
[Screen(SubLayerType.LootboxThemeTrial, LayerType.Middle, LayerStyle.Sheet)]
public sealed class LootboxThemeListTrial : ThemeSheet
{
    Action? onClose;

    public void Setup(Action onClose) => this.onClose = onClose;

    protected override void OnLeave() => onClose?.Invoke();
}
