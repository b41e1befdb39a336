namespace Varnel.Ostrel.Inventory;

/// <summary>The inventory's middle row of tabs.</summary>
public sealed class InventoryFooter : TabRow<InventoryCategory>;
