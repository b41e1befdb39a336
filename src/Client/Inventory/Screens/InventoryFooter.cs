namespace Varnel.Ostrel.Inventory;

using static Varnel.Ostrel.CategoryTabInfo;

/// <summary>The inventory's middle row of tabs. The highlight slides between the four in the middle, and jumps to the first and the last.</summary>
public sealed class InventoryFooter : TabRow<InventoryCategory>
{
    protected override void SelectTab(TabInfo<InventoryCategory> info, double time) =>
        base.SelectTab(info, info.Category is InventoryCategory.ALL or InventoryCategory.FRUIT ? 0 : time);
}
