namespace Varnel.Ostrel.Catalog;

/// <summary>The front page: three rows of the server's picks, and the items that the player has looked at last.</summary>
public sealed class CatalogTopListLayout : Component
{
    [FromTemplate] ScrollView scrollRect = null!;
    [FromTemplate] CatalogListItem[] topItems = [], fashionItems = [], potItems = [], recentItems = [];

    (CatalogListType Type, CatalogListItem[] Slots)[] Rows =>
    [
        (CatalogListType.PICKUP_TOP, topItems), (CatalogListType.PICKUP_FASHION, fashionItems), (CatalogListType.PICKUP_POT, potItems),
        (CatalogListType.RECENT, recentItems),
    ];

    public void Setup(CatalogCellActions actions)
    {
        foreach (var (type, slots) in Rows) Array.ForEach(slots, slot => slot.Initilize(type, actions));
    }

    /// <summary>Shows other items, from the top.</summary>
    public void UpdateTopItems()
    {
        UpdateMarks();
        scrollRect.Content.Shift = scrollRect.Content.Shift with { Y = 0 };
    }

    public void UpdateMarks()
    {
        foreach (var (index, slot) in Rows.SelectMany(row => row.Slots.Index())) slot.Node.Active = slot.UpdateData(index);
    }
}
