/*
 * Shows one of the history's lists from the model and reports taps as observables; it loads
 * nothing itself. Setup must come first, because UpdateList reads the model it supplies. A tap on
 * a tab goes through Choose, which changes Tabs and raises TabsChanged while the model may still
 * hold another list. Once the model's CurrentHistoryTabs equals Tabs, a call of UpdateList fills
 * the rows, the summary and the notice for an empty list.
 */
namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Inventory;

/// <summary>Four lists under two tabs: items sold and bought, stores liked and visited.</summary>
[Screen(SubLayerType.FleaMarketItemHistoryLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class FleaMarketItemHistoryLayer : AbstractSubLayer
{
    [FromTemplate] Box salesInfoParent = null!, counterBar = null!;
    [FromTemplate] Label totalRevenueText = null!, sellLimitText = null!, counterBarFavouriteText = null!, counterBarVisitedText = null!;
    [FromTemplate] FleaMarketItemHistoryMainFooter mainFooter = null!;
    [FromTemplate] FleaMarketItemHistorySaleSubFooter saleSubFooter = null!;
    [FromTemplate] FleaMarketItemHistoryStoreSubFooter storeSubFooter = null!;
    [FromTemplate] Q7ScrollRect scroll = null!;
    [FromTemplate] Q7Button sortingButton = null!;
    [FromTemplate] Node soldEmptyRoot = null!, boughtEmptyRoot = null!, favouriteEmptyRoot = null!, visitedEmptyRoot = null!;
    [FromTemplate] Q7Button soldEmptyBtn = null!;
    [FromTemplate] Q7Button[] randomVisitButtons = [];

    readonly Signal<Unit> tabsChanged = new();
    FleaMarketModel model = null!;

    [FromTemplate] public FleaMarketItemHistoryLayout List { get; private set; } = null!;

    /// <summary>They change at a tap, ahead of the rows.</summary>
    public FleaMarketHistoryTabs Tabs { get; private set; }

    public Observable<Unit> TabsChanged => tabsChanged;
    public Observable<Unit> MoreWanted => scroll.MoreLoad;
    public Observable<Unit> SortingClicked => sortingButton.Clicked;
    public Observable<Unit> CreateNoteClicked => soldEmptyBtn.Clicked;
    public Observable<Unit> RandomVisitClicked => randomVisitButtons.Select(button => (Observable<Unit>)button.Clicked).Merge();

    public void Setup(FleaMarketModel model, FleaMarketHistoryTabs tabs)
    {
        this.model = model;
        ShowTabs(tabs);
    }

    /// <summary>Marks the tabs without a report, and shows their rows.</summary>
    public void ShowTabs(FleaMarketHistoryTabs tabs)
    {
        Tabs = tabs;
        mainFooter.Mark(tabs.Main);
        ShowSubTabs();
        UpdateList();
    }

    /// <summary>While the model holds the rows of other tabs, the list is blank.</summary>
    public void UpdateList()
    {
        // Equality covers all three fields, so a different remembered tab in the hidden pair also
        // counts as not loaded. After ResetItemHistory the model's value is null, which equals no
        // tabs.
        var isLoaded = model.CurrentHistoryTabs == Tabs;
        var count = !isLoaded ? 0 : Tabs.IsStores ? model.ItemHistoryStoreDataList.Count : model.ItemHistorySaleDataList.Count;
        UpdateSummary(isLoaded);
        List.UpdateLayout(model, Tabs, count);

        // Requires a loaded list, so that the zero count used while waiting does not bring up an
        // empty notice.
        var isEmpty = isLoaded && count == 0;
        soldEmptyRoot.Active = isEmpty && Tabs.IsSold;
        boughtEmptyRoot.Active = isEmpty && Tabs.IsBought;
        favouriteEmptyRoot.Active = isEmpty && Tabs.IsFavourites;
        visitedEmptyRoot.Active = isEmpty && Tabs.IsVisited;
    }

    protected override void OnCreate()
    {
        mainFooter.Chosen.Subscribe(main =>
        {
            // The remembered sub-tabs survive: from Sale, Bought, Visited a tap on Store gives
            // Store, Bought, Visited, and the visited stores are shown. ShowSubTabs reads Tabs and
            // so has to follow.
            Choose(Tabs with { Main = main });
            ShowSubTabs();
        }).AddTo(this);
        saleSubFooter.Chosen.Subscribe(sale => Choose(Tabs with { Sale = sale })).AddTo(this);
        storeSubFooter.Chosen.Subscribe(store => Choose(Tabs with { Store = store })).AddTo(this);
    }

    void Choose(FleaMarketHistoryTabs tabs)
    {
        Tabs = tabs;
        List.ResetScrollPos();
        sortingButton.Node.Active = Tabs.IsFavourites;
        // Raised last, so that subscribers already read the new Tabs.
        tabsChanged.Raise(Unit.Default);
    }

    void ShowSubTabs()
    {
        saleSubFooter.Node.Active = !Tabs.IsStores;
        storeSubFooter.Node.Active = Tabs.IsStores;
        if (Tabs.IsStores) storeSubFooter.Mark(Tabs.Store);
        else saleSubFooter.Mark(Tabs.Sale);
    }

    void UpdateSummary(bool isLoaded)
    {
        sortingButton.Node.Active = Tabs.IsFavourites;
        salesInfoParent.Active = isLoaded && Tabs.IsSold;
        totalRevenueText.Text = model.TotalRevenue.ToGrouped();
        // A maximum of zero hides the whole line, before the text for a used-up limit could
        // mislead.
        sellLimitText.Node.Parent!.Active = model.MaxSellLimit > 0;
        sellLimitText.Text = model.RemainingSellLimit < 1 ? "今日はもう販売できません" : $"今日はあと{model.RemainingSellLimit}個販売できます";

        counterBar.Active = isLoaded && Tabs.IsStores;
        counterBarFavouriteText.Node.Active = Tabs.IsFavourites;
        counterBarFavouriteText.Text = $"お気に入り：{model.CurrentFavouriteCount}/{model.MaxFavouriteCount}件";
        counterBarVisitedText.Node.Active = Tabs.IsVisited;

        // The texts and visibility above can change the panel's size, so it is laid out before its
        // height is read.
        Layout.Now(salesInfoParent);
        // The room depends on the tab alone, so it is also kept while rows are loading. Bought
        // items have no summary, and their list begins at the usual top edge.
        List.SetViewPortHeight(Tabs.IsSold ? salesInfoParent.Rect.Height : Tabs.IsStores ? counterBar.Rect.Height : 0);
    }
}
