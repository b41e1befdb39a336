namespace Varnel.Ostrel.Inventory;

/// <summary>An item's cell in any of the inventory's lists. Its node is named after the item that it shows.</summary>
public sealed class InventoryListItem : Component, IListItem
{
    [FromTemplate] CommonItem commonItem = null!;

    readonly SerialDisposable lockBinding = new();
    InventoryCellActions actions = null!;
    Func<int, CellItemData> getCellData = null!;
    CellItemData data = new();

    public void Initialize(Func<int, CellItemData> getCellData, InventoryCellActions actions)
    {
        this.getCellData = getCellData;
        this.actions = actions;
        lockBinding.AddTo(this);
        commonItem.SetFunctions(
            actions.ToggleWish, actions.ToggleLock, onDelete: id => actions.Check?.Invoke(id, false), _ => actions.ToggleSelect(data));
    }

    public bool UpdateData(int index)
    {
        data = getCellData(index);
        if (data.Id == "") return false;

        Name = data.Id;
        commonItem.Setup(data.Master, OnSelectItem, Size.X128);
        commonItem.SetProperties(data.Wished, data.Locked, data.Selected);
        // The lock can be changed in the item's detail, which lies over the list.
        lockBinding.Disposable = data.Locked!.Subscribe(this, static (_, cell) => cell.commonItem.SetOptions(cell.data.Options));
        if (data.ShowFlag.HasFlag(ItemShow.HavingCount)) commonItem.SetLabels($"×{data.UserItem.Stock}");
        if (data.Mode == Mode.SELECT_DESIRE) commonItem.ChangeWishImage();
        return true;
    }

    void OnSelectItem(string itemId)
    {
        if (data.Mode == Mode.RECYCLE) actions.Check?.Invoke(itemId, true);
        else actions.Select(data);
    }
}
