/*
 * Draws one row of the received items: the layout hands over the whole list through Source, and
 * UpdateData then fills the row for an index.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>One received item. Money shows its amount in place of a name.</summary>
public sealed class GiftboxBulkAcceptResultItem : Component, IListItem
{
    [FromTemplate] CommonItem item = null!;
    [FromTemplate] Q7Image itemTypeIcon = null!;
    [FromTemplate] ItemTypeSpriteHolder itemTypeIcons = null!;
    [FromTemplate] Label itemNameText = null!;
    [FromTemplate] Label quantityText = null!;

    public IReadOnlyList<UserItemData> Source { get; set; } = [];

    public bool UpdateData(int index)
    {
        // An item without master data has nothing to show; the row answers false before any label
        // is touched.
        if (Source[index] is not { Master: { } master } received) return false;

        var amount = master.Category.ToConfirmUnitString(master.Type, received.Amount);
        var isMoney = master.Category == ItemCategory.CurrencyVozi;
        // Money's amount moves into the name label, and the quantity label is hidden so that the
        // figure doesn't appear twice.
        itemNameText.Text = isMoney ? amount : master.Name;
        quantityText.Text = amount;
        quantityText.Node.Active = !isMoney;
        itemTypeIcons.Show(itemTypeIcon, master.Type);
        item.Setup(master, onSelect: null, Size.X128);
        item.SetOptions(ItemShow.Background);
        return true;
    }
}
