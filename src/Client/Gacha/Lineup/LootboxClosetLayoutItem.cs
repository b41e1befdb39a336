/*
 * Fills the icons of one shelf place with an element's items and marks which are owned or worn.
 * Initialize supplies the callbacks, UpdateData then loads the element at an index, and
 * UpdateSelect can refresh the selection alone from the items kept in shown.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;

/// <summary>A place on the closet's shelves: one icon, or two for a pair, the left one for the first avatar.</summary>
public sealed class LootboxClosetLayoutItem : Component, IListItem
{
    [FromTemplate] CommonItem[] icons = [];

    Func<int, DisplayItems?> getElement = null!;
    Action<int, string>? onSelectItem;
    Func<int, string, bool>? isEquipped;
    DisplayParam[] shown = [];

    public void Initialize(Func<int, DisplayItems?> getElement, Action<int, string>? onSelectItem, Func<int, string, bool>? isEquipped)
    {
        this.getElement = getElement;
        this.onSelectItem = onSelectItem;
        this.isEquipped = isEquipped;
    }

    public bool UpdateData(int index)
    {
        // An index without an element leaves the place empty: its icons are hidden and the result
        // is false.
        shown = getElement(index)?.Items ?? [];
        foreach (var (side, icon) in icons.Index())
        {
            icon.Node.Active = side < shown.Length;
            if (shown.ElementAtOrDefault(side) is not { } item) continue;

            // Only a pair tells its sides apart: side 0 gets GetA, side 1 GetB.
            var owned = icons.Length == 1 ? ItemShow.Get : side == 0 ? ItemShow.GetA : ItemShow.GetB;
            icon.Setup(item.ItemId, item.Category, item.Rarity, item.Attributes, id => onSelectItem?.Invoke(item.DisplayId, id), Size.X128,
                margin: 0);
            icon.SetOptions(item.UserStock >= 1 ? owned : ItemShow.None);
        }
        UpdateSelect();
        return shown.Length > 0;
    }

    public void UpdateSelect()
    {
        // Zip stops at the shorter list, so icons without an item are left alone.
        foreach (var (side, (icon, item)) in icons.Zip(shown).Index())
            icon.Mark(side == 0 ? ItemShow.SelectA : ItemShow.SelectB, isEquipped?.Invoke(item.DisplayId, item.ItemId) ?? false);
    }
}
