/*
 * Fills one section for each filter from a stored parameter and reads the sections back when
 * asked. Setup comes first, as it decides which sections show; Read then copies the choices, and
 * ApplyObservable tells the owner that the player has confirmed. Routes are chosen elsewhere:
 * OpenObtainRouteObservable reports the wish to do so, and SetObtainRoute brings the result back.
 */
namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Master;

/// <summary>Lets the player choose how a list of items is sorted and filtered. Nothing counts until it is confirmed.</summary>
[Screen(SubLayerType.ItemSorting, LayerType.Middle, LayerStyle.Sheet)]
public sealed class ItemSortingLayer : ItemSheetLayer
{
    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] Q7Button resetButton = null!;
    [FromTemplate] SortingSelector sortingSelector = null!;
    [FromTemplate] SortingColorSelector colorSelector = null!;
    [FromTemplate] SortingRaritySelector raritySelector = null!;
    [FromTemplate] SortingReleaseYearSelector releaseYearSelector = null!;
    [FromTemplate] SortingReleaseMonthSelector releaseMonthSelector = null!;
    [FromTemplate] SortingObtailRouteSelector obtailRouteSelector = null!;
    [FromTemplate] SortingLockStatusSelector lockStatusSelector = null!;
    [FromTemplate] SortingNameFilter nameFilter = null!;
    [FromTemplate] Q7Toggle saveFilterToggle = null!;
    [FromTemplate] Dropdown debugDropdown = null!;

    public Observable<Unit> ApplyObservable => confirmButton.Clicked;
    public Observable<Unit> OpenObtainRouteObservable => obtailRouteSelector.OpenObservable;

    public IReadOnlyList<ItemObtainKey> ObtainRoutes => obtailRouteSelector.Routes;

    public void Setup(ItemSortingParameter param, IEnumerable<ItemObtainKey> obtainRoutes, ItemSortingChoices choices)
    {
        var filters = choices.Filters;
        sortingSelector.Setup(choices, param.SortType, param.Ascending);
        colorSelector.Setup(filters, param.ColorTypeFilter);
        raritySelector.Setup(filters, param.RarityFilter);
        releaseYearSelector.Setup(filters, param.ReleaseYearFilter);
        releaseMonthSelector.Setup(filters, param.ReleaseMonthFilter);
        lockStatusSelector.Setup(filters, param.LockStatusFilter);
        nameFilter.Setup(filters, choices.NameFilterTitle, param.NameFilter);
        obtailRouteSelector.Setup(filters, obtainRoutes);
        // Set silently, so that filling the popup doesn't look like a tap by the player.
        saveFilterToggle.SetIsOnWithoutNotify(param.IsSaveFilterSetting);
        SetupDebugKeys([.. choices.DebugKeys ?? []], param.IdFilter);
        // Has to come last, because the sections shown or hidden above decide how high the content
        // is.
        FitHeight();
    }

    public void SetObtainRoute(IEnumerable<ItemObtainKey> routes) => obtailRouteSelector.SetRoutes(routes);

    /// <summary>Writes what is chosen into a parameter. Filters that aren't shown are emptied, but for the routes.</summary>
    public void Read(ItemSortingParameter param)
    {
        (param.SortType, param.Ascending) = sortingSelector.Selected;
        // The spread walks the lazy selection now and makes a new list, so later taps don't reach
        // the parameter.
        param.ColorTypeFilter = [.. colorSelector.Selected];
        param.RarityFilter = [.. raritySelector.Selected];
        param.ReleaseYearFilter = [.. releaseYearSelector.Selected];
        param.ReleaseMonthFilter = [.. releaseMonthSelector.Selected];
        param.LockStatusFilter = [.. lockStatusSelector.Selected];
        // Only the ids are stored, which is why Setup takes the full route keys as an argument of
        // their own.
        param.ObtainRouteFilter = [.. ObtainRoutes.Select(route => route.RouteId)];
        param.NameFilter = nameFilter.Text;
        // Without keys SetupDebugKeys asks for index -1, for which ElementAtOrDefault gives null
        // instead of throwing.
        param.IdFilter = debugDropdown.Options.ElementAtOrDefault(debugDropdown.Index) ?? "";
        param.IsSaveFilterSetting = saveFilterToggle.On;
    }

    /// <summary>
    /// Changes the controls alone; a parameter sees nothing of it until the next Read. Hidden
    /// sections are cleared as well.
    /// </summary>
    public void ResetParametor()
    {
        sortingSelector.Reset();
        colorSelector.Reset();
        raritySelector.Reset();
        releaseYearSelector.Reset();
        releaseMonthSelector.Reset();
        lockStatusSelector.Reset();
        nameFilter.Reset();
        SetObtainRoute([]);
        saveFilterToggle.SetIsOnWithoutNotify(false);
        // Picks the last entry, the one that names no items: with 3 options that is index 2.
        debugDropdown.Index = debugDropdown.Options.Count - 1;
    }

    protected override Task OnOpen()
    {
        resetButton.Clicked.Subscribe(_ => ResetParametor()).AddTo(this);
        return base.OnOpen();
    }

    void SetupDebugKeys(List<string> keys, string chosen)
    {
        debugDropdown.Node.Active = keys.Count > 0;
        debugDropdown.Options = keys;
        // Of three groups, the second gives index 1. A group that is no longer offered gives -1
        // from IndexOf, which Max turns into 0, the first one.
        debugDropdown.Index = chosen == "" ? keys.Count - 1 : Math.Max(0, keys.IndexOf(chosen));
    }
}
