/*
 * Supplies the generic theme list with the editor's themes, looked up in the model by index, and
 * prepares each bundle for its cells.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Items;

/// <summary>The room items by their themes.</summary>
public sealed class PotLayoutThemeLayout : ItemThemeLayout<PotLayoutThemeBundle, LayoutDisplayItem, PotLayoutLayoutItem>
{
    PotLayoutSceneModel model = null!;
    Action<string> onSelectItem = null!;

    public void Setup(PotLayoutSceneModel model, Action<string> onSelectItem)
    {
        this.model = model;
        this.onSelectItem = onSelectItem;
        // A theme with no items left is reported as null, like one that doesn't exist. The fields
        // are set first because OnCreateBundle reads them.
        Setup(0, index => model.GetDisplayThemeExceptCloakItem(index) is { Items.Length: > 0 } theme ? theme : null, model.IsCompleteTheme);
    }

    protected override void OnCreateBundle(PotLayoutThemeBundle bundle) => bundle.Setup(model, onSelectItem);

    protected override void OnChangeEffectiveScroll(bool effective) => SlideBackUnless(effective);
}
