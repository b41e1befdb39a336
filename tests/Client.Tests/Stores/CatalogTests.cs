/*
 * Tests the item catalog at its limits: a list of ten thousand items must get by with few cells,
 * and the list of recent items must stay at fifty without repeats. The first test goes through a
 * connected client and the real layer, the second uses CatalogRecentItem alone.
 */
namespace Client.Tests.Stores;

using Client.Tests.App;
using Client.Tests.Items;
using Client.Tests.Net;
using Engine;
using Varnel.Ostrel.Catalog;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public sealed class CatalogTests
{
    [Fact]
    public void Ten_thousand_items_need_only_a_screenful_of_cells()
    {
        var items = ItemTable.All;
        items.ItemList.Clear();
        items.ItemList.AddRange(Enumerable.Range(1, 10_000).Select(number => new ClientItemMst
        {
            Id = $"9-1-{number}-F",
            Category = ItemCategory.Fashion,
            Type = ItemType.Tops,
            StartAt = number,
        }));
        using var online = new Online(items);
        online.Join();
        online.Await(online.Master.LoadAllAsync(true));
        online.Phone.Paints = false;
        using var app = new OnlineApp(online);
        using var catalog = new CatalogHandler(app);

        catalog.OpenCatalogLayer(CatalogCategory.ALL);
        online.Phone.Until(() => online.Phone.Find("10000点のアイテム") is not null, seconds: 10);
        var grid = app.LayerHandler.Find<CatalogLayer>()!.Node.Below<CatalogListLayout>()[0].Node;
        // Scrolls to the far end. Item 1 has the lowest StartAt and is expected there, so the
        // newest items come first.
        grid.Get<ScrollView>()!.Normalized = new(0, 0);
        online.Phone.Run(1);

        Assert.NotNull(online.Phone.Find("9-1-1-F"));
        // Counts sleeping cells too, so that hidden ones cannot pile up unnoticed.
        Assert.InRange(grid.Below<CatalogListItem>(sleeping: true).Count, 1, 45);
    }

    [Fact]
    public void The_recent_items_are_the_last_fifty_different_ones()
    {
        var recent = new CatalogRecentItem();
        // Adds 0 to 50, one more than fit, so 0 drops out. The second 7 moves to the front instead
        // of taking another place, which gives 7, 50, 49.
        foreach (var number in Enumerable.Range(0, 51).Append(7)) recent.AddRecentItem($"{number}");

        Assert.Equal(["7", "50", "49"], recent.recentItems.Take(3));
        Assert.Equal(50, recent.recentItems.Distinct().Count());
        Assert.DoesNotContain("0", recent.recentItems);
    }
}
