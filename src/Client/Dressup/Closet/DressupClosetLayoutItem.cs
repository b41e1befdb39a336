namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Items;

/// <summary>A place in any of the closet's lists. Counts and marks are fetched only for the items that have a place.</summary>
public sealed class DressupClosetLayoutItem : Component, IListItem, IThemeLayoutItem
{
    [FromTemplate] DressupItemCell cell = null!;
    [FromTemplate] Node badge = null!;

    Func<int, DisplayItem?>? getElement;
    Action<int, string>? onSelectItem;
    DisplayItem? currentItem;

    /// <param name="onSelectItem">Gets the number of the avatar that the item is listed for, or 0 for both, and the item's id.</param>
    public void Initialize(Func<int, DisplayItem?>? getElement, Action<int, string>? onSelectItem)
    {
        this.getElement = getElement;
        this.onSelectItem = onSelectItem;
    }

    public bool UpdateData(int index) => UpdateData(getElement?.Invoke(index));

    public bool UpdateData(DisplayItem? item)
    {
        currentItem = item;
        Node.Active = item != null;
        if (item == null) return false;

        var avorinIndex = item.enableFrame switch { (true, false) => 1, (false, true) => 2, _ => 0 };
        Node.Name = item.Id;
        cell.Setup(item, id => onSelectItem?.Invoke(avorinIndex, id));
        badge.Active = item.isNew;
        UpdateSelect();
        cell.Pop();
        return true;
    }

    public void UpdateSelect()
    {
        if (currentItem == null || !Node.Active) return;

        currentItem.UpdateInfo();
        cell.UpdateInfo(currentItem);
    }
}
