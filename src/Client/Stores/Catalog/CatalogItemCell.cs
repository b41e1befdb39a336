namespace Varnel.Ostrel.Catalog;

using Varnel.Ostrel.Inventory;

/// <summary>The small form of a catalog's cell: an item with its wish button, and a mark if the player owns it.</summary>
public sealed class CatalogItemCell : ItemCell
{
    [FromTemplate] Q7Button wishButton = null!;
    [FromTemplate] WishGraphic wishGraphic = null!;
    [FromTemplate] Node havingIcon = null!;

    Action<CatalogListType, int>? onSelect, onToggleWish;
    CatalogListType listType;
    int currentIndex;

    public void SetDelegate(Action<CatalogListType, int> onSelect) => this.onSelect = onSelect;

    /// <param name="data">Without it the cell keeps its item.</param>
    public void Setup(CellItemData? data, int index, CatalogListType listType, Action<CatalogListType, int> onToggleWish)
    {
        this.onToggleWish = onToggleWish;
        if (data is not { Master: var master }) return;

        currentIndex = index;
        this.listType = listType;
        Setup(master.Id, master.Category, master.Rarity, master.Attributes);
        if (wishButton.Node.Active) wishGraphic.Follow(data.Wished);
        havingIcon.Active = data.IsOwnItem;
    }

    public override void OnSelect() => onSelect?.Invoke(listType, currentIndex);

    protected override void OnCreate()
    {
        base.OnCreate();
        wishButton.Clicked.Subscribe(_ => onToggleWish?.Invoke(listType, currentIndex)).AddTo(this);
    }
}
