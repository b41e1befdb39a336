/*
 * Keeps one cell per item id and brings the cells into line with the items passed to Show, reusing
 * those whose item is still there. The cells raise this list's signals with their item's id; the
 * list itself changes no counts.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Proto;

/// <summary>The items of one side, and behind them the "+" cell while more may be added. It reports taps by the item's id.</summary>
public sealed class PresentItemList : Component
{
    [FromTemplate] PresentItem itemTemplate = null!;
    [FromTemplate] Q7Button plusButton = null!;

    readonly List<PresentItem> cells = [];

    public Observable<Unit> AddClicked => plusButton.Clicked;
    public Signal<string> Increased { get; } = new();
    public Signal<string> Decreased { get; } = new();
    public Signal<string> Deleted { get; } = new();
    public Signal<string> Tapped { get; } = new();

    public void Show(IReadOnlyList<PresentItemInfo> items, IReadOnlyList<PriceInfo> prices, bool isEditable)
    {
        // FindAll gives a separate list, so cells can shrink during the loop.
        foreach (var gone in cells.FindAll(cell => !items.Any(item => item.Id == cell.ItemId)))
        {
            cells.Remove(gone);
            gone.Node.Destroy();
        }
        foreach (var (index, item) in items.Index())
        {
            // A reused cell keeps its subscriptions; only a new one goes through Setup.
            var cell = cells.Find(cell => cell.ItemId == item.Id) ?? AddCell(item);
            cell.Node.Index = index;
            cell.Show(item, prices.FirstOrDefault(price => price.Item.ItemId == item.Id), isEditable);
        }
        // While editing, the button shows with 7 items and hides with 8. An empty side disappears
        // altogether when it can't be edited.
        plusButton.Node.Active = isEditable && items.Count < PresentHandler.MAX_ITEMNUM;
        Node.Active = isEditable || items.Count > 0;
    }

    PresentItem AddCell(PresentItemInfo item)
    {
        var cell = itemTemplate.Spawn(Node);
        cell.Setup(item, this);
        cells.Add(cell);
        return cell;
    }
}
