namespace Varnel.Ostrel.Dressup;

/// <summary>The player's items by their themes. The closet shows its list, which outlasts it until it has slid away.</summary>
[Screen(SubLayerType.DressupTheme, LayerType.Back)]
public sealed class DressupThemeView : AbstractSubLayer
{
    [FromTemplate] public DressupThemeLayout Layout { get; private set; } = null!;

    public override bool IgnoreBack => true;
}
