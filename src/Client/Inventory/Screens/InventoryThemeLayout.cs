namespace Varnel.Ostrel.Inventory;

/// <summary>The themes, one below the other, each as high as its items need.</summary>
public sealed class InventoryThemeLayout : AbstractInventoryLayout
{
    [FromTemplate] InventoryThemeBundle bundleTemplate = null!;

    public void Setup(InventoryModel model, InventoryCellActions actions)
    {
        LayoutGroup.LengthOf = index => model.GetDisplayTheme(index) is { } row ? bundleTemplate.GetTotalHeight(row, model) : 0;
        Initialize(0, bundleTemplate, bundle => bundle.Initialize(model, actions));
    }
}
