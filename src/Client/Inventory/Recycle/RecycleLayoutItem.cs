/*
 * Shows one entry of the list's Source and lets the player change its amount. Initialize wires the
 * buttons once, while UpdateData may point the same row at another entry later; the handlers
 * therefore go through itemData, which names the current one. A change is written into that shared
 * object, shown, and then raised on the list for the model.
 */
namespace Varnel.Ostrel.Inventory;

/// <summary>An item to recycle, with buttons for more and fewer copies.</summary>
public sealed class RecycleLayoutItem : Component, IListItem
{
    [FromTemplate] CommonItem commonItem = null!;
    [FromTemplate] Q7Image typeIcon = null!;
    [FromTemplate] ItemTypeSpriteHolder typeSprites = null!;
    [FromTemplate] Label itemNameLabel = null!;
    [FromTemplate] Label zoridoLabel = null!;
    [FromTemplate] Label amountLabel = null!;
    [FromTemplate] Q7Button plusButton = null!;
    [FromTemplate] Q7Button minusButton = null!;

    RecycleLayout list = null!;
    RecycleItemData itemData = null!;

    public void Initialize(RecycleLayout list)
    {
        this.list = list;
        commonItem.SetFunctions(onWish: null, onLock: null, onDelete: list.Deleted.Raise, onToggleSelect: null);
        plusButton.Clicked.Subscribe(_ => ChangeAmount(1)).AddTo(this);
        minusButton.Clicked.Subscribe(_ => ChangeAmount(-1)).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        itemData = list.Source[index];
        commonItem.Setup(itemData.Master, list.Selected.Raise, Size.X128);
        commonItem.SetOptions(ItemShow.DeleteButton | ItemShow.Background);
        typeSprites.Show(typeIcon, itemData.Master.Type);
        itemNameLabel.Text = itemData.Master.Name;
        UpdateAmount();
        return true;
    }

    void ChangeAmount(int by)
    {
        // Keeps the amount from Min to Max: with Max 3, a plus at 3 gives min(4, 3) = 3, and a
        // minus at 1 gives max(1, 0) = 1.
        itemData.Amount = Math.Max(RecycleItemData.Min, Math.Min(itemData.Amount + by, itemData.Max));
        UpdateAmount();
        // Raised last, so subscribers read the new amount from the object.
        list.AmountChanged.Raise(itemData);
    }

    void UpdateAmount()
    {
        amountLabel.Text = $"{itemData.Amount}";
        zoridoLabel.Text = $"{itemData.Amount * itemData.ZoridoPerItem}ziv";
        // Each button goes dead at its own end of the range; with Max 1 both do.
        plusButton.Interactable = itemData.Amount < itemData.Max;
        minusButton.Interactable = itemData.Amount > RecycleItemData.Min;
    }
}
