/*
 * Passes taps on as observables and draws what the handler hands over, without keeping any history
 * of its own. ShowTabs changes only the tabs and can run before a load or after a failed one,
 * while UpdateItemHistory follows a successful load and replaces the rows, the empty notice and
 * the filter button.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>The history's list, with its two rows of tabs and its filter button.</summary>
[Screen(SubLayerType.ItemHistoryLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class ItemHistoryLayer : HeaderPage
{
    [FromTemplate] ItemHistoryFooter footer = null!;
    [FromTemplate] ItemHistorySubFooter subFooter = null!;
    [FromTemplate] Q7Button filterButton = null!;
    [FromTemplate] Node filterOnIcon = null!;
    [FromTemplate] Q7ScrollRect scroll = null!;
    [FromTemplate] Node empty = null!;
    [FromTemplate] Label emptyText = null!;

    [FromTemplate] public ItemHistoryLayout ListLayout { get; private set; } = null!;

    public Observable<ItemHistoryCategory> CategoryChosen => footer.Chosen;
    public Observable<ItemHistorySearchType> SubCategoryChosen => subFooter.Chosen;
    public Observable<Unit> FilterClicked => filterButton.Clicked;

    /// <summary>The list has been dragged past its end.</summary>
    public Observable<Unit> MoreWanted => scroll.MoreLoad;

    public void ShowTabs(ItemHistoryCategory category, ItemHistorySearchType subCategory)
    {
        footer.Mark(category);
        subFooter.Mark(subCategory);
        subFooter.UpdateTabText(category);
    }

    public void UpdateItemHistory(ItemHistoryModel model, bool fromTop)
    {
        // The rows are copied because the model clears and refills its own list, while the layout
        // reads its source by index.
        ListLayout.UpdateSource([.. model.Rows], fromTop);
        empty.Active = model.Rows.Count == 0;
        emptyText.Text = ItemHistorySubFooter.NameOf(model.CurrentCategory, model.CurrentSubCategory) + "はありません";
        filterButton.Node.Active = model.NeedFilter;
        filterOnIcon.Active = model.CurrentFilterType.IsFiltering;
    }

    protected override Task OnOpen()
    {
        // Renames the lower tabs at the tap, without waiting for the load. If that fails, ShowTabs
        // puts the names back.
        footer.Chosen.Subscribe(subFooter.UpdateTabText).AddTo(this);
        return base.OnOpen();
    }
}
