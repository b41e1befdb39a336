/*
 * Draws the catalog and passes on what is tapped, without loading anything itself. Setup comes
 * first, with the cell actions and the tab to mark; UpdateCategory follows once a list has been
 * loaded and switches between front page and grid. The tabs only report a choice through the
 * observables, and the content changes when the owner answers with UpdateCategory. UpdateMarks
 * refreshes ownership marks in whichever of the two lists is showing.
 */
namespace Varnel.Ostrel.Catalog;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;

/// <summary>The catalog: a search bar, the front page or a grid of items, and two rows of tabs.</summary>
[Screen(SubLayerType.CatalogLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class CatalogLayer : AbstractSubLayer
{
    [FromTemplate] Box body = null!;
    [FromTemplate] CatalogListLayout listLayout = null!;
    [FromTemplate] CatalogTopListLayout topLayout = null!;
    [FromTemplate] Label itemCountLabel = null!;
    [FromTemplate] SearchFilterDisplay filterDisplay = null!;
    [FromTemplate] CatalogFooter footer = null!;
    [FromTemplate] InventorySubFooter fashionTabs = null!, faceTabs = null!, potTabs = null!;
    [FromTemplate] Node recentRoot = null!;
    [FromTemplate] Q7Button moreRecentButton = null!, debugButton = null!, obtainDebugButton = null!;

    /// <summary>The rows of sub-categories that have been shown. They keep their tab.</summary>
    readonly HashSet<CatalogCategory> marked = [];

    /// <summary>
    /// Kept from Setup because a row of sub-categories is marked only when it is first shown, in
    /// UpdateCategory.
    /// </summary>
    SettingMasterRepository.CategoryData? setting;

    /// <summary>
    /// The DEBUG category has its own button outside the footer, and is merged in so that listeners
    /// treat it like a tab.
    /// </summary>
    public Observable<CatalogCategory> ChangeCategoryObservable =>
        footer.Chosen.Merge(debugButton.Clicked.Select(_ => CatalogCategory.DEBUG));

    /// <summary>
    /// The three rows report through one stream. The parent isn't sent along, so the listener has
    /// to know the current category.
    /// </summary>
    public Observable<SubCategory> ChangeSubCategoryObservable => SubFooters.Select(row => row.Tabs.Chosen).Merge();
    public Observable<Unit> SelectFilterObservable => filterDisplay.SelectObservable;
    public Observable<Unit> MoreRecentObservable => moreRecentButton.Clicked;
    public Observable<Unit> ObtainDebugObservable => obtainDebugButton.Clicked;

    (CatalogCategory Parent, InventorySubFooter Tabs)[] SubFooters =>
        [(CatalogCategory.FASHION, fashionTabs), (CatalogCategory.FACE, faceTabs), (CatalogCategory.POT, potTabs)];

    protected override bool MutesAvatars => true;

    /// <param name="setting">Hides the tabs of item types that aren't released yet.</param>
    public void Setup(CatalogCategory category, CatalogCellActions actions, SettingMasterRepository.CategoryData? setting)
    {
        this.setting = setting;
        Layout.Now(body);
        // The grid starts empty; its real count comes with UpdateCategory.
        listLayout.Setup(count: 0, CatalogListType.ITEM, actions);
        topLayout.Setup(actions);
        footer.Mark(category);
    }

    public void UpdateCategory(CatalogCategory category, int currentItemCount, bool isSortingParamValid, bool isRecentItemUIActive)
    {
        foreach (var (parent, tabs) in SubFooters)
        {
            tabs.Node.Active = parent == category;
            // Add answers true only the first time. FASHION first shown marks its first
            // sub-category; after a visit to FACE, Add answers false and FASHION still has the tab
            // the player left it on. TOP and ALL have no row, so all three are hidden.
            if (parent == category && marked.Add(parent)) tabs.Mark(Define.FirstSubCategories[parent], setting);
        }

        var isTop = category == CatalogCategory.TOP;
        topLayout.Node.Active = isTop;
        listLayout.Node.Active = !isTop;
        recentRoot.Active = isRecentItemUIActive;
        // With a valid filter the label speaks of items found, otherwise just of their number.
        itemCountLabel.Text = isSortingParamValid ? $"{currentItemCount}点のアイテムが見つかりました" : $"{currentItemCount}点のアイテム";
        // The layout is brought up to date after the nodes above have been shown or hidden, and
        // before the lists are filled.
        Layout.Now(body);
        if (isTop) topLayout.UpdateTopItems();
        else listLayout.UpdateList(currentItemCount);
    }

    /// <summary>Marks anew what the player owns. The lists stay where they are.</summary>
    public void UpdateMarks()
    {
        // Only the visible list is refreshed. The hidden one is updated by UpdateCategory when it
        // is shown again.
        if (topLayout.Node.Active) topLayout.UpdateMarks();
        else listLayout.UpdateListElement();
    }

    /// <summary>As if the tab had been tapped.</summary>
    public void SelectCategory(CatalogCategory category) => footer.Select(category);

    public void UpdateFilterDisplay(ItemSortingParameter param, IEnumerable<ItemObtainKey> obtainRoutes) =>
        filterDisplay.UpdateDisplay(param, obtainRoutes);

    /// <summary>
    /// Shows both debug buttons; nothing in this class hides them again.
    /// </summary>
    public void SetupDebug() => debugButton.Node.Active = obtainDebugButton.Node.Active = true;
}
