/*
 * Gathers the taps from all shelves into one stream. Setup has to come before UpdateRowLayout,
 * since it gives each row its data source and the signal's Raise as callback; after that, only the
 * number of rows is passed on.
 */
namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Proto.EventFleaMarket;

/// <summary>The shelves, one element each.</summary>
public sealed class FleaMarketLineupLayout : LayoutGroupScrollRect
{
    const double ScrollTime = 0.1;

    [FromTemplate] FleaMarketLineupRowItem rowItemTemplate = null!;
    [FromTemplate] Node noItemIcon = null!;

    readonly Signal<FleaMarketItemInfo> itemSelected = new();

    public Observable<FleaMarketItemInfo> ItemSelected => itemSelected;

    public void Setup(Func<int, FleaMarketItemRowData> getRowData) =>
        Initialize(0, rowItemTemplate, row => row.Initialize(getRowData, itemSelected.Raise));

    public void UpdateRowLayout(int rowCount, bool isNoItem)
    {
        LayoutGroup.ForceUpdate(rowCount);
        noItemIcon.Active = isNoItem;
    }

    public void ResetScroll() => ScrollRect.Content.TweenShiftY(0, ScrollTime);
}
