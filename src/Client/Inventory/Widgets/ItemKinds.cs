namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The families of items that the item screens label in their own ways.</summary>
public static class ItemKinds
{
    /// <summary>Currencies, function items and tour points: whoever shows one knows its count, and nobody can wish for it.</summary>
    public static bool IsCountedOutsideInventory(this ClientItemMst master) =>
        master.Category is ItemCategory.CurrencyVozi or ItemCategory.Function || master.Type == ItemType.EventBivarsTourPoint;
}
