/*
 * Draws the ticket at a given index of a shared list. Initialize must hand over the rows before
 * UpdateData is called, as the index is looked up in them.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;

/// <summary>A ticket and its end.</summary>
public sealed class LootboxTicketListItem : Component, IListItem
{
    [FromTemplate] Q7Image itemIcon = null!;
    [FromTemplate] Node lineDot = null!;
    [FromTemplate] Label nameLabel = null!;
    [FromTemplate] Label expireTimeLabel = null!;
    [FromTemplate] ItemRaritySpriteHolder ticketIcons = null!;

    IReadOnlyList<TicketRow> rows = [];

    public void Initialize(IReadOnlyList<TicketRow> rows) => this.rows = rows;

    public bool UpdateData(int index)
    {
        var row = rows[index];
        // An empty ItemId marks a gacha ticket, which is pictured by rarity; other rows show their
        // item's picture.
        if (row.ItemId == "") ticketIcons.Show(itemIcon, row.Rarity);
        else itemIcon.ShowTicket(row.ItemId);
        // The last row goes without it: of three rows, index 2 hides it.
        lineDot.Active = index < rows.Count - 1;
        nameLabel.Text = row.Name;
        expireTimeLabel.Text = $"{row.Expire.ToLocal().FormatTimeYYYYMD_HHMM()} まで";
        return true;
    }
}
