namespace Varnel.Ostrel.Inventory;

/// <summary>The inventory's first level of tabs: owned items, those in the cloak, those held twice or more, and wishes.</summary>
public enum MainCategory
{
    INVENTORY,
    CLOAK,
    DOUBLE,
    WISH,
}
