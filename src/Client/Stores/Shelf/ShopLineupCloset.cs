namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;

/// <summary>The scrolling shelf of a store or of the camp's catalog, before the store's backdrop and below its promotions.</summary>
[Screen(SubLayerType.ShopLineup, LayerType.Back)]
public sealed class ShopLineupCloset : AbstractSubLayer
{
    /// <summary>Half of the space between two rows.</summary>
    const float RowMargin = 8;

    [FromTemplate] Image colorImage = null!;
    [FromTemplate] Q7RawImage backgroundImage = null!, campSite = null!;
    [FromTemplate] Node campDecoration = null!;
    [FromTemplate] ZurarOvevBanner banner = null!;
    [FromTemplate] ScrollView scrollRect = null!;
    [FromTemplate] ShopLineupBundle bundleTemplate = null!;

    /// <summary>Above the shelf and below it; above and below its bundles; below the banner.</summary>
    [FromTemplate] float headerHeight = 0, floorHeight = 0, topPadding = 0, bottomPadding = 0, spaceBetweenBanner = 0;

    readonly List<ShopLineupBundle> currentBundles = [];
    Action<string> onSelect = static _ => { };
    Action<int> onSelectCampCatalog = static _ => { };
    int bottomOffset;
    bool useBanner;

    public override bool IgnoreBack => true;

    /// <param name="bottomOffset">How much higher the shelf ends.</param>
    /// <param name="onSelect">Takes the product's id.</param>
    /// <param name="onTapBanner">Takes the promoted theme's id.</param>
    public void SetupVozi(
        string backgroundUrl, Color backgroundColor, int bottomOffset, IEnumerable<PromotionInfo> promotionInfoList,
        Action<string> onSelect, Action<int> onTapBanner, Action<string> playSe)
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        var running = promotionInfoList.Where(one => one.Term is { } term && TimeExtention.IsBetween(now, term.StartTime, term.EndTime))
            .ToList();
        useBanner = running.Count > 0;
        banner.Setup(running, onTapBanner, playSe);
        SetupZorido(backgroundUrl, backgroundColor, bottomOffset, onSelect);
    }

    public void SetupZorido(string backgroundUrl, Color backgroundColor, int bottomOffset, Action<string> onSelect)
    {
        this.onSelect = onSelect;
        campDecoration.Active = false;
        colorImage.Color = backgroundColor;
        colorImage.Node.Active = backgroundUrl == "";
        backgroundImage.Node.Active = false;
        if (backgroundUrl != "") backgroundImage.SetTextureAsync(backgroundUrl, setNativeSize: true, FitBackground);
        Arrange(bottomOffset);
    }

    /// <param name="onSelect">Takes the entry's index.</param>
    public void SetupCampCatalog(string siteUrl, Action<int> onSelect)
    {
        onSelectCampCatalog = onSelect;
        colorImage.Node.Active = backgroundImage.Node.Active = false;
        campDecoration.Active = true;
        scrollRect.Node.Get<Image>()!.Color = Color.None;
        campSite.SetTextureAsync(siteUrl, setNativeSize: false);
        Arrange(bottomOffset: 0);
    }

    /// <summary>Fashion and room items have a bundle each, with a title if there are both. Nothing else is shown.</summary>
    /// <param name="breachTicketId">Empty if none can be used.</param>
    public void UpdateVoziCloset(
        string breachTicketId, bool showBreachTicket, IEnumerable<DisplayStockItem> items, Func<string, bool> inCart)
    {
        var groups = items.GroupBy(item => item.DisplayParam.Category.Tab())
            .Where(group => group.Key is ShopCategory.Fashion or ShopCategory.Pot).OrderBy(group => group.Key).ToList();
        ClearBundles();
        foreach (var group in groups)
        {
            AddBundle().UpdateVoziCloset(
                useTitle: groups.Count > 1, fashion: group.Key == ShopCategory.Fashion, breachTicketId, showBreachTicket, group, inCart,
                onSelect);
        }
        Settle();
    }

    public void UpdateZoridoCloset(IEnumerable<DisplayLockItem> items)
    {
        ClearBundles();
        AddBundle().UpdateZoridoCloset(items, onSelect);
        Settle();
    }

    public void UpdateCampCatalogCloset(int sourceCount, Func<int, DisplayCampCatalogItem?> getElement)
    {
        ClearBundles();
        AddBundle().UpdateCampCatalogCloset(sourceCount, getElement, onSelectCampCatalog);
        Settle();
    }

    public void SetActiveCloset(bool active)
    {
        scrollRect.Node.Active = active;
        banner.SetActiveBanner(active && useBanner);
    }

    public void ScrollToTop()
    {
        scrollRect.Velocity = Vector2.Zero;
        scrollRect.Content.Shift = scrollRect.Content.Shift with { Y = 0 };
    }

    public void UpdateSelect() => currentBundles.ForEach(bundle => bundle.UpdateSelect());

    public void UpdateStock(IDictionary<string, StockInfo> stockInfos, bool showBreachTicket) =>
        currentBundles.ForEach(bundle => bundle.UpdateStock(stockInfos, showBreachTicket));

    public void UpdateCampCatalogStock() => currentBundles.ForEach(bundle => bundle.UpdateCampCatalogStock());

    /// <summary>A picture of half the screen's width is doubled; one of its whole width stays sharp.</summary>
    void FitBackground()
    {
        var picture = backgroundImage.Box;
        picture.Grow *= Box.Rect.Width / picture.Grow.X;
        picture.Shift = new(0, SafeAreaSize.Top);
    }

    void Arrange(int bottomOffset)
    {
        this.bottomOffset = bottomOffset;
        var top = useBanner ? headerHeight + banner.Box.Rect.Height + spaceBetweenBanner : headerHeight;
        scrollRect.Box.OffsetMax = scrollRect.Box.OffsetMax with { Y = -top };
        var column = scrollRect.Content.Get<Column>()!;
        column.Insets = column.Insets with { Top = useBanner ? topPadding / 2 : topPadding, Bottom = bottomPadding };
        banner.SetActiveBanner(useBanner && scrollRect.Node.Active);
    }

    void ClearBundles()
    {
        foreach (var bundle in currentBundles) bundle.Node.Destroy();
        currentBundles.Clear();
    }

    ShopLineupBundle AddBundle()
    {
        var bundle = bundleTemplate.Spawn(scrollRect.Content);
        currentBundles.Add(bundle);
        return bundle;
    }

    /// <summary>
    /// The shelf ends below the last whole row above the floor, and stays where it was scrolled to, as far as it still reaches.
    /// </summary>
    void Settle()
    {
        var content = scrollRect.Content;
        Layout.Now(content);
        var (box, top) = (scrollRect.Box, content.Rect.Top);
        var room = Box.Rect.Height + box.OffsetMax.Y - floorHeight - bottomOffset;
        var end = currentBundles.SelectMany(bundle => bundle.RowEnds).Select(corner => top - content.ToLocal(corner).Y)
            .Where(end => end <= room).DefaultIfEmpty(room).Max();
        box.OffsetMin = new(0, floorHeight + bottomOffset + room - Math.Min(room, end + RowMargin));
        var hidden = Math.Max(0, content.Rect.Height - box.Rect.Height);
        content.Shift = content.Shift with { Y = Math.Min(content.Shift.Y, hidden) };
    }
}
