/*
 * Fills a grid with cells spawned from one of three templates, depending on which closet method is
 * called. Vozi and camp cells are also kept in lists, so that later changes of stock or selection
 * reach them without a rebuild; Zorido cells are only spawned. Filling adds to the grid and
 * removes nothing, so ShopLineupCloset destroys the whole bundle and spawns another when the goods
 * change.
 */
namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto;

/// <summary>One block of the shelf: a grid of one kind of cell, under a title. It is filled once.</summary>
public sealed class ShopLineupBundle : Component
{
    [FromTemplate] Node titleRoot = null!, fashionTitle = null!, potTitle = null!;
    [FromTemplate] Grid grid = null!;
    [FromTemplate] ShopLineupVoziItem voziTemplate = null!;
    [FromTemplate] ShopLineupZoridoItem zoridoTemplate = null!;
    [FromTemplate] CampEventCatalogListLayoutItem campTemplate = null!;

    readonly List<ShopLineupVoziItem> currentVoziItems = [];
    readonly List<CampEventCatalogListLayoutItem> currentCampItems = [];

    /// <summary>The lower left corner of each cell, in the world.</summary>
    public IEnumerable<Vector3> RowEnds => grid.Node.Children.OfType<Box>().Select(cell => cell.Corner(0));

    public void UpdateVoziCloset(
        bool useTitle, bool fashion, string breachTicketId, bool showBreachTicket, IEnumerable<DisplayStockItem> items,
        Func<string, bool> inCart, Action<string> onSelect)
    {
        titleRoot.Active = useTitle;
        fashionTitle.Active = fashion;
        potTitle.Active = !fashion;
        foreach (var item in items)
        {
            var cell = Add(voziTemplate);
            cell.Setup(item, breachTicketId, showBreachTicket, onSelect, inCart);
            currentVoziItems.Add(cell);
        }
    }

    public void UpdateZoridoCloset(IEnumerable<DisplayLockItem> items, Action<string> onSelect)
    {
        foreach (var item in items) Add(zoridoTemplate).Setup(item, onSelect);
    }

    public void UpdateCampCatalogCloset(int sourceCount, Func<int, DisplayCampCatalogItem?> getElement, Action<int> onSelect)
    {
        // Makes a cell for each index, even one that has nothing to show. Which of them are
        // visible is decided afterwards by UpdateCampCatalogStock.
        for (var index = 0; index < sourceCount; index++)
        {
            var cell = Add(campTemplate);
            cell.Initialize(getElement);
            cell.SelectItemObservable.Subscribe(onSelect).AddTo(cell);
            currentCampItems.Add(cell);
        }
        UpdateCampCatalogStock();
    }

    public void UpdateSelect() => currentVoziItems.ForEach(cell => cell.UpdateSelect());

    public void UpdateStock(IDictionary<string, StockInfo> stockInfos, bool showBreachTicket)
    {
        // A product without an entry in the dictionary keeps the stock that it showed before.
        foreach (var cell in currentVoziItems)
            if (stockInfos.TryGetValue(cell.CurrentProductId, out var info))
                cell.UpdateStoreStock(info.Stock, info.StockStatus, showBreachTicket);
    }

    public void UpdateCampCatalogStock()
    {
        // A cell's place in the list is its index in the source, because cells are added from 0
        // upwards. Cells that report false are hidden but stay in the list, so the numbering holds
        // and a later refresh can show them again.
        foreach (var (index, cell) in currentCampItems.Index()) cell.Node.Active = cell.UpdateData(index);
    }

    T Add<T>(T template) where T : Component
    {
        // The grid has one cell size for all its children, which is why a bundle holds one kind of
        // cell.
        grid.Cell = template.Box.Grow;
        var cell = template.Spawn(grid.Node);
        return cell;
    }
}
