/*
 * Fills the sheet's controls from a sorting parameter and builds a new one from them when the
 * apply button is tapped. Setup has to run before ApplyAsync is awaited. The reset button refills
 * the controls with defaults and leaves the sheet open, so a reset also waits for apply.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Items;

/// <summary>Lets the player filter and order the fruit book. Nothing counts until it is applied.</summary>
[Screen(SubLayerType.FruitCollectionFilter, LayerType.Middle, LayerStyle.Sheet)]
public sealed class FruitCollectionFilter : ItemSheetLayer
{
    static readonly ItemSortingChoices Choices = new(
        ItemFilterType.ReleaseYear | ItemFilterType.ReleaseMonth | ItemFilterType.Name, ItemSortType.Release, NameFilterTitle: "キーワード");

    [FromTemplate] Q7Button applyButton = null!;
    [FromTemplate] Q7Button resetButton = null!;

    /// <summary>Holds a toggle named after each <see cref="FilterType"/>.</summary>
    [FromTemplate] Node badgeFilter = null!;
    [FromTemplate] SortingSelector sortingSelector = null!;
    [FromTemplate] SortingReleaseYearSelector releaseYearSelector = null!;
    [FromTemplate] SortingReleaseMonthSelector releaseMonthSelector = null!;
    [FromTemplate] SortingNameFilter nameFilter = null!;
    [FromTemplate] Q7Toggle saveFilterToggle = null!;

    public void Setup(FruitCollectionSortingParameter param, IEnumerable<FilterType> hidden, bool isFilterSaved)
    {
        foreach (var type in hidden) ToggleOf(type).Node.Active = false;
        Fill(param, isFilterSaved);
        // Comes last, once toggles are hidden and the selectors are set up, as both can change the
        // content.
        FitHeight();
    }

    /// <summary>Closes with what the player applies. Ends as cancelled if the popup is closed otherwise.</summary>
    public async Task<(FruitCollectionSortingParameter Param, bool Save)> ApplyAsync()
    {
        await applyButton.Clicked.FirstAsync(Gone);
        // The parameter given to Setup isn't written to. If no toggle is on, FirstOrDefault falls
        // back to All, the enum's zero value.
        var param = new FruitCollectionSortingParameter
        {
            ReleaseYearFilter = [.. releaseYearSelector.Selected],
            ReleaseMonthFilter = [.. releaseMonthSelector.Selected],
            NameFilter = nameFilter.Text,
            FilterType = Enum.GetValues<FilterType>().FirstOrDefault(type => ToggleOf(type).On),
            IsNewOrder = !sortingSelector.Selected.Ascending,
        };
        Close();
        return (param, saveFilterToggle.On);
    }

    protected override Task OnOpen()
    {
        // Also unticks saving, so applying straight after a reset makes the caller delete the
        // stored filter.
        resetButton.Clicked.Subscribe(_ => Fill(new(), isFilterSaved: false)).AddTo(this);
        return base.OnOpen();
    }

    /// <summary>
    /// A toggle is found by the exact name of its enum member, such as BadgeCreatable. Renaming
    /// either the member or the node breaks this at run time, not at compile time.
    /// </summary>
    Q7Toggle ToggleOf(FilterType type) => badgeFilter.Find(type.ToString())!.Get<Q7Toggle>()!;

    /// <summary>
    /// Serves both opening and reset. IsNewOrder is the opposite of ascending here and in
    /// ApplyAsync; the two must stay in step.
    /// </summary>
    void Fill(FruitCollectionSortingParameter param, bool isFilterSaved)
    {
        ToggleOf(param.FilterType).SetIsOnWithoutNotify(true);
        sortingSelector.Setup(Choices, ItemSortType.Release, ascending: !param.IsNewOrder);
        releaseYearSelector.Setup(Choices.Filters, param.ReleaseYearFilter);
        releaseMonthSelector.Setup(Choices.Filters, param.ReleaseMonthFilter);
        nameFilter.Setup(Choices.Filters, Choices.NameFilterTitle, param.NameFilter);
        saveFilterToggle.SetIsOnWithoutNotify(isFilterSaved);
    }
}
