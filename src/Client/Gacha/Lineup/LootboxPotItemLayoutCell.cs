/*
 * Binds a grid cell to an entry by index: Initialize supplies the lookup and the delegates, and
 * must come before UpdateData, which calls the lookup.
 */
namespace Varnel.Ostrel.Gacha;

/// <summary>Shows the first item of a lineup's entry.</summary>
public sealed class LootboxPotItemLayoutCell : Component, IListItem
{
    [FromTemplate] LootboxItemCell cellItem = null!;

    Func<int, DisplayItems?> getElement = null!;

    public void Initialize(Func<int, DisplayItems?> getElement, Action<int, string>? onSelectItem, Func<int, string, bool>? isEquipped)
    {
        this.getElement = getElement;
        cellItem.SetDelegate(onSelectItem, isEquipped);
    }

    public bool UpdateData(int index)
    {
        // No entry at this index, or one without items, gives false and leaves the cell's content
        // untouched.
        if (getElement(index) is not { Items: [var item, ..] }) return false;

        cellItem.Setup(item.DisplayId, item.ItemId, item.Category, item.Rarity, item.Attributes, item.UserStock);
        return true;
    }

    public void UpdateSelect()
    {
        if (cellItem.CurrentItemId != "") cellItem.UpdateSelect();
    }
}
