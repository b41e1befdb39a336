namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Proto.EventFleaMarket;

/// <summary>The history's rows: those of sales, or those of stores.</summary>
public sealed class FleaMarketItemHistoryLayout : LayoutGroupScrollRect
{
    [FromTemplate] FleaMarketItemHistorySaleItem saleTemplate = null!;
    [FromTemplate] FleaMarketItemHistoryStoreItem storeTemplate = null!;

    FleaMarketItemHistoryMainCategory? currentMainCategory;

    public bool ShowsFavourites { get; private set; }
    public Signal<FleaMarketSaleItemHistoryData> ItemTapped { get; } = new();
    public Signal<FleaMarketStoreInfo> VisitTapped { get; } = new();
    public Signal<FleaMarketStoreInfo> DropDownTapped { get; } = new();

    /// <summary>Raised with the other player's code.</summary>
    public Signal<string> ProfileTapped { get; } = new();

    /// <summary>Rows of the same kind keep their place.</summary>
    public void UpdateLayout(FleaMarketModel model, FleaMarketHistoryTabs tabs, int count)
    {
        ShowsFavourites = tabs.IsFavourites;
        if (tabs.Main == currentMainCategory) LayoutGroup.ForceUpdate(count);
        else if (tabs.IsStores) Initialize(count, storeTemplate, row => row.Initialize(this, model.ItemHistoryStoreDataList), clear: true);
        else Initialize(count, saleTemplate, row => row.Initialize(this, model.ItemHistorySaleDataList), clear: true);
        currentMainCategory = tabs.Main;
    }

    /// <summary>Lets the list begin so far below its usual top edge.</summary>
    public void SetViewPortHeight(float height) => Box.OffsetMax = Box.OffsetMax with { Y = -MathF.Floor(height) };

    public void ResetScrollPos()
    {
        ScrollRect.Velocity = Vector2.Zero;
        ScrollRect.Normalized = new(0, 1);
    }
}
