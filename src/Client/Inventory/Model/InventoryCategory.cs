namespace Varnel.Ostrel.Inventory;

/// <summary>The inventory's second level of tabs.</summary>
public enum InventoryCategory
{
    FASHION,
    FACE,
    POT,
    THEME,
    FRUIT,
    ALL,
}
