namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto.Master;

/// <summary>The attached items of a row. It keeps its cells for the row's next entry, and hides itself while there is no item.</summary>
public sealed class PeloraNoteItemGrid : Component
{
    [FromTemplate] PeloraNoteItemCell itemTemplate = null!;

    readonly List<PeloraNoteItemCell> cells = [];

    /// <param name="onSelect">Without it the items take no taps.</param>
    public void Show(IEnumerable<PeloraNoteItemInfo> items, Action<ClientItemMst>? onSelect)
    {
        var count = 0;
        foreach (var (side, item) in items)
        {
            if (count == cells.Count) cells.Add(itemTemplate.Clone(Node));
            var cell = cells[count++];
            cell.Node.Active = true;
            cell.Setup(item, _ => onSelect?.Invoke(item));
            cell.SetActiveItemExchangeFrame(side);
            cell.SetButtonActive(onSelect != null);
        }
        for (var i = count; i < cells.Count; i++) cells[i].Node.Active = false;
        Node.Active = count > 0;
    }
}
