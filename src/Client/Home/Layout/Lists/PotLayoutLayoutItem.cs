/*
 * Binds one reusable cell to an item. The grid asks for an item by index through UpdateData, while
 * a theme hands one over through Show, where both ways meet. Initilize must run first, as Show
 * asks the model for the marks.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Items;

/// <summary>An item's place in the layout editor's grid or in a theme.</summary>
public sealed class PotLayoutLayoutItem : Component, IListItem, IThemeLayoutItem
{
    [FromTemplate] PotLayoutItemCell cell = null!;
    [FromTemplate] Node newObject = null!;

    PotLayoutSceneModel model = null!;
    Action<string> onSelectItem = null!;
    Func<int, LayoutDisplayItem?>? getElement;
    LayoutDisplayItem? currentItem;

    /// <param name="getElement">Not needed by whoever calls <see cref="Show"/>.</param>
    public void Initilize(PotLayoutSceneModel model, Action<string> onSelectItem, Func<int, LayoutDisplayItem?>? getElement = null)
    {
        this.model = model;
        this.onSelectItem = onSelectItem;
        this.getElement = getElement;
    }

    public bool UpdateData(int index)
    {
        // False means there is nothing at this index. The grid's lookup gives null past its end,
        // as for index 5 in a list of 5.
        if (getElement?.Invoke(index) is not { } item) return false;

        Show(item);
        return true;
    }

    public void Show(LayoutDisplayItem item)
    {
        // Stored before UpdateSelect runs below, which works on this field.
        currentItem = item;
        Node.Name = $"cell-{item.Id}";
        cell.Setup(item.Id, item.Category, item.Rarity, item.Attributes, onSelect: onSelectItem);
        newObject.Active = item.IsNew;
        UpdateSelect();
        cell.Pop();
    }

    public void UpdateSelect()
    {
        // The grid refreshes all the cells it has created, including any that haven't been given
        // an item yet.
        if (currentItem is not { } item) return;

        item.Equipped = model.IsEquipped(item.Id);
        item.IsFavorite = model.IsFavorite(item.Id);
        cell.UpdateInfo(item);
    }
}
