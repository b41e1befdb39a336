/*
 * Connects a theme's cells to the editor by passing on the model and the tap handler. Setup must
 * run before the base class creates cells, since OnCreateCell reads both fields.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Items;

/// <summary>One theme with its room items.</summary>
public sealed class PotLayoutThemeBundle : ItemThemeBundle<LayoutDisplayItem, PotLayoutLayoutItem>
{
    PotLayoutSceneModel model = null!;
    Action<string> onSelectItem = null!;

    public void Setup(PotLayoutSceneModel model, Action<string> onSelectItem)
    {
        this.model = model;
        this.onSelectItem = onSelectItem;
    }

    protected override void OnCreateCell(PotLayoutLayoutItem cell) => cell.Initilize(model, onSelectItem);

    protected override void Show(PotLayoutLayoutItem cell, LayoutDisplayItem item) => cell.Show(item);
}
