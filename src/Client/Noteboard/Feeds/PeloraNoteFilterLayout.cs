/*
 * Shows the state of one filter and passes on the taps on its buttons, without changing the filter
 * itself. Setup binds the labels to the filter's observable values, so whoever sets such a value
 * sees the bar follow. The keyword and the item share one field, which UpdateSearch redraws when
 * either changes.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Master;

/// <summary>The search field above a list of pages, and the buttons for range, category and order.</summary>
public sealed class PeloraNoteFilterLayout : Component, IPeloraNoteFilter
{
    [FromTemplate] Node topGroup = null!, bottomGroup = null!, placeholder = null!;
    [FromTemplate] Q7Button searchButton = null!, sortButton = null!, rangeButton = null!, categoryButton = null!;
    [FromTemplate] Label searchText = null!, sortLabel = null!, rangeLabel = null!, categoryLabel = null!;
    [FromTemplate] ItemCell itemCell = null!;

    public PeloraNoteFilterData FilterData { get; private set; } = new();
    public Observable<Unit> SelectSearchObservable => searchButton.Clicked;
    public Observable<Unit> SelectSortTypeObservable => sortButton.Clicked;
    public Observable<Unit> SelectRangeTypeObservable => rangeButton.Clicked;
    public Observable<Unit> SelectCategoryObservable => categoryButton.Clicked;

    CompositeDisposable Bindings => field ??= new CompositeDisposable().AddTo(this);

    /// <param name="useTop">Search and order.</param>
    /// <param name="useBottom">Range and category. With them, the order's button moves down into their row.</param>
    public void Setup(PeloraNoteFilterData filter, bool useTop, bool useBottom)
    {
        // Without this, a second Setup would leave the former filter writing to the same labels.
        Bindings.Clear();
        FilterData = filter;
        topGroup.Active = useTop;
        bottomGroup.Active = useBottom;
        sortButton.Node.SetParent(useBottom ? bottomGroup : topGroup);

        // Each of these two subscriptions passes its own new value and reads the other's current
        // one, since the field depends on both.
        filter.SearchKeyword.Subscribe(keyword => UpdateSearch(keyword, filter.SearchItemMaster.Value)).AddTo(Bindings);
        filter.SearchItemMaster.Subscribe(item => UpdateSearch(filter.SearchKeyword.Value, item)).AddTo(Bindings);
        filter.SortType.Subscribe(order => sortLabel.Text = PeloraNoteDefine.SortTypeLabel[order]).AddTo(Bindings);
        // A null range has no label, so it is skipped and the last text stays.
        filter.FilterType.Where(type => type != null).Subscribe(type => rangeLabel.Text = PeloraNoteDefine.FilterTypeLabel[type!.Value])
            .AddTo(Bindings);
        filter.Category.Subscribe(category => categoryLabel.Text = category?.CategoryName ?? "").AddTo(Bindings);
    }

    public void UpdateSearch(string keyword, ClientItemMst? item)
    {
        searchText.Text = keyword;
        searchText.Node.Active = keyword != "";
        // The placeholder needs both to be missing. With an item and no keyword only the cell
        // shows; with both, the text and the cell show together.
        placeholder.Active = item == null && keyword == "";
        itemCell.Node.Active = item != null;
        if (item != null) itemCell.Setup(item.Id, item.Category, rarity: default, attributes: null);
    }
}
