/*
 * Shows one row of the shelf. Initialize stores what all rows share and loads the board's picture;
 * UpdateData then fills in the row for an index, clearing the stars of an earlier one first.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.EventTicketLottery;

/// <summary>A board with up to four prizes. Stars tell their rank, unless the whole shelf has one.</summary>
public sealed class EventTicketLineupLayoutRowItem : Component, IListItem
{
    [FromTemplate] Q7RawImage shelfImage = null!, starImageTemplate = null!;
    [FromTemplate] Node starRoot = null!;
    [FromTemplate] EventTicketLineupLayoutCellItem[] cellItems = [];

    GetLotteryReply pictures = null!;
    IReadOnlyList<EventTicketLotteryRowInfo> rows = [];
    Action<ItemAmount> onSelect = null!;

    public void Initialize(GetLotteryReply pictures, IReadOnlyList<EventTicketLotteryRowInfo> rows, Action<ItemAmount> onSelect)
    {
        this.pictures = pictures;
        this.rows = rows;
        this.onSelect = onSelect;
        shelfImage.SetTextureAsync(pictures.ShelfImageUrl, setNativeSize: true);
    }

    public bool UpdateData(int index)
    {
        var (rank, prizes) = rows[index];
        // Rows of rank 3, 2 and 2 get 3, 2 and 2 stars; if all are of rank 3, none gets any.
        var stars = rows.All(row => row.Rarity == rank) ? 0 : rank;
        starRoot.RemoveChildren();
        for (var i = 0; i < stars; i++) starImageTemplate.Clone(starRoot).SetTextureAsync(pictures.StarImageUrl, setNativeSize: true);
        foreach (var (place, cell) in cellItems.Index())
        {
            // With three prizes the fourth cell is switched off. A prize beyond the last cell
            // would not be shown, so the template needs as many cells as a row can hold.
            cell.Node.Active = place < prizes.Count;
            if (cell.Node.Active) cell.Setup(prizes[place], pictures.StandImageUrl, onSelect);
        }
        return true;
    }
}
