/*
 * Turns taps into signals and shows whatever list the chosen tab and group call for. Tab choices
 * run through SelectCategory into ForceUpdateList, which reads the two properties, fills the table
 * and then lets ShowControls fit the buttons to the tab. Setup must come before a tab is chosen,
 * as the lists come from the model and the two callbacks it stores. The slide shares ShowControls,
 * so the rows' offsets depend on both the tab and whether the screen is at rest.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Room;
using static Varnel.Ostrel.Dressup.CoordGroupCategory;
using CategoryData = Varnel.Ostrel.Master.SettingMasterRepository.CategoryData;

/// <summary>The lower half of the layout editor: tabs, lists and buttons. It changes nothing itself, and can slide out of view.</summary>
[Screen(SubLayerType.PotLayoutItemSelector, LayerType.Back)]
public sealed class PotLayoutItemSelectLayer : AbstractSubLayer
{
    const double SlideTime = 0.2;

    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Q7Button applyButton = null!;
    [FromTemplate] Q7Button filterButton = null!;
    [FromTemplate] Node filterMark = null!;
    [FromTemplate] Q7Button deleteOnButton = null!;
    [FromTemplate] Q7Button deleteOffButton = null!;
    [FromTemplate] Box missingPlayerItemParent = null!;
    [FromTemplate] Q7Button missingPlayerItemButton = null!;
    [FromTemplate] Box normalCategoryViewport = null!;
    [FromTemplate] PotLayoutItemTable table = null!;
    [FromTemplate] PotLayoutCategoryRow mainCategories = null!;
    [FromTemplate] PotLayoutGroupRow coordGroupCategories = null!;
    [FromTemplate] Node groupNameObject = null!;
    [FromTemplate] Label groupName = null!;
    [FromTemplate] Label groupCategoryText = null!;
    [FromTemplate] Box sideMenuLeft = null!;

    /// <summary>Holds the table and the side menu, which rise together to make room for the groups' tabs.</summary>
    [FromTemplate] Box upper = null!;

    /// <summary>The height of the groups' tabs, and of a group's name.</summary>
    [FromTemplate] float offset;

    readonly Property<LayoutCategory> category = new(LayoutCategory.None);
    /// <summary>
    /// Leaving the book doesn't reset the group, so a return to the book shows the group chosen
    /// last.
    /// </summary>
    readonly Property<CoordGroupCategory> group = new(CoordGroup_All);
    readonly Property<float> contentHeight = new(0);

    PotLayoutSceneModel model = null!;
    Func<LayoutCategory, LayoutDisplayItem[]> getCategoryItems = null!;
    Func<Task<int>> getThemeCount = null!;
    bool showsUi = true, isSliding;
    /// <summary>
    /// The list's full height, from which SetActiveMissingPlayerItem works out the reduced one.
    /// </summary>
    float viewportHeight;

    /// <summary>Counts the lists asked for, so that themes that come late don't replace a newer list.</summary>
    int requests;

    [FromTemplate] public PotLayoutSideMenu SideMenu { get; private set; } = null!;

    public Signal<LayoutAction> OnActionEvent { get; } = new();

    /// <summary>Reports the id of a tapped item or room set.</summary>
    public Signal<string> ItemSelected { get; } = new();

    public ReadOnlyReactiveProperty<LayoutCategory> CategoryProperty => category;
    public ReadOnlyReactiveProperty<CoordGroupCategory> GroupProperty => group;

    /// <summary>How far the screen's top edge is above the bottom of the display.</summary>
    public ReadOnlyReactiveProperty<float> ContentHeightProperty => contentHeight;

    public float ItemNamePositionY => Box.Rect.Height;
    public float CategoriesFooterHeight => mainCategories.Box.Rect.Height;
    public override bool IgnoreBack => true;

    public void Setup(
        PotLayoutSceneModel model, Func<LayoutCategory, LayoutDisplayItem[]> getCategoryItems, Func<Task<int>> getThemeCount,
        bool isTryOn, CategoryData? setting)
    {
        this.model = model;
        this.getCategoryItems = getCategoryItems;
        this.getThemeCount = getThemeCount;

        SideMenu.Setup(model.OverviewMode, model.IsPelorinOn, isTryOn);
        model.UndoCountNotice.Subscribe(count => SideMenu.EnableUndo(count > 0)).AddTo(this);
        model.StarterItemOnlyNotice.Subscribe(starterOnly => SideMenu.EnableReset(!starterOnly)).AddTo(this);
        mainCategories.Mark(LayoutCategory.ALL, setting);
        mainCategories.ShowBadges(model.GetNewTypes(), isTryOn);
        coordGroupCategories.Mark(CoordGroup_All);
        applyButton.Node.Active = !isTryOn;
        table.Setup(model, ItemSelected.Raise);
        // Comes last because it fills the first list at once, for which the table, the model and
        // the callbacks must be ready.
        SelectCategory(LayoutCategory.ALL);
    }

    /// <summary>As if the player had scrolled to the tab and tapped it.</summary>
    public void ForceSelectCategory(LayoutCategory chosen)
    {
        mainCategories.Mark(chosen);
        SelectCategory(chosen);
        mainCategories.ScrollTo(chosen);
    }

    /// <summary>Fetches the shown list anew. It stays scrolled as it is.</summary>
    public void ForceUpdateList()
    {
        // Counts for lists that are filled at once as well, since those too must outdate a theme
        // request still under way.
        requests++;
        if (category.Value == LayoutCategory.COORDBOOK) table.UpdateCoordList(model.GetCoordItem(group.Value), group.Value);
        else if (category.Value == LayoutCategory.THEME) ShowThemesAsync(requests).Forget(Gone);
        else table.UpdateItemList(getCategoryItems(category.Value));
        // Doesn't wait for the themes, so their controls can appear while the former list is still
        // on view.
        ShowControls();
    }

    /// <summary>Shows anew which items are placed, and which are favourites.</summary>
    public void UpdateSelect() => table.UpdateSelect();

    public void SetValidFilter(bool valid) => filterMark.Active = valid;

    /// <summary>Shows, above the list, that music needs a player.</summary>
    public void SetActiveMissingPlayerItem(bool active)
    {
        missingPlayerItemParent.Active = active;
        // The list keeps 2 units under the notice: a notice 80 high takes only 78 from it.
        var covered = active ? missingPlayerItemParent.Rect.Height - 2 : 0;
        // Subtracts from the stored full height, not the present one, so repeated calls don't
        // shrink the list further. A full height of 600 with 78 covered gives 522, and hiding the
        // notice gives 600 again.
        normalCategoryViewport.Grow = normalCategoryViewport.Grow with { Y = viewportHeight - covered };
    }

    protected override void OnCreate()
    {
        // Must be read before SetActiveMissingPlayerItem first changes it, or the reduced height
        // would count as the full one.
        viewportHeight = normalCategoryViewport.Grow.Y;
        // Both delete buttons raise the same action. Which of them is visible follows the model's
        // CoordDeleteMode, read when the controls are next refreshed.
        Observable.Merge(
            closeButton.Clicked.Select(_ => LayoutAction.Close),
            applyButton.Clicked.Select(_ => LayoutAction.Apply),
            filterButton.Clicked.Select(_ => LayoutAction.Filter),
            deleteOnButton.Clicked.Merge(deleteOffButton.Clicked).Select(_ => LayoutAction.CoordDelete),
            table.ReloadRequested.Select(_ => LayoutAction.CoordReload),
            SideMenu.Actions).Subscribe(OnActionEvent.Raise).AddTo(this);
        SideMenu.HideClicked.Subscribe(_ => ShowUiToggle()).AddTo(this);
        // This tap comes from outside the tab row, so the row must be marked and scrolled as well.
        missingPlayerItemButton.Clicked.Subscribe(_ => ForceSelectCategory(LayoutCategory.DecoLeft)).AddTo(this);
        mainCategories.Chosen.Subscribe(SelectCategory).AddTo(this);
        coordGroupCategories.Chosen.Subscribe(SelectCoordGroupCategory).AddTo(this);
    }

    protected override void OnUpdate()
    {
        // Read on each update, so the value follows the slide as it moves. With a height of 900 it
        // is 900 at rest, and -100 once slid out past a side menu 100 high.
        var height = Box.Shift.Y + Box.Rect.Height;
        if (height != contentHeight.Value) contentHeight.Value = height;
    }

    void SelectCategory(LayoutCategory chosen)
    {
        // Set before the list is fetched, because ForceUpdateList reads the tab from here.
        // Choosing the same tab again still scrolls to the top and fetches anew.
        category.Value = chosen;
        table.ScrollToTop();
        ForceUpdateList();
    }

    void SelectCoordGroupCategory(CoordGroupCategory chosen)
    {
        // The group must be in place before the book is selected, or the list would be fetched for
        // the former group.
        group.Value = chosen;
        SelectCategory(LayoutCategory.COORDBOOK);
    }

    async Task ShowThemesAsync(int request)
    {
        var count = await getThemeCount().WaitAsync(Gone);
        // If themes were asked for as request 4 and another tab was then tapped, requests is 5 and
        // the late count is dropped.
        if (request == requests) table.UpdateThemeList(count);
    }

    /// <summary>Shows the buttons and rows that belong to the tab.</summary>
    void ShowControls()
    {
        var inBook = category.Value == LayoutCategory.COORDBOOK;
        var inGroup = inBook && group.Value != CoordGroup_All;
        // False from the first moment of a slide in either direction, and it stays false while the
        // interface is hidden.
        var isInPlace = showsUi && !isSliding;
        coordGroupCategories.Node.Active = inBook;
        // With an offset of 70, the whole book raises only this part by 70, while a chosen group
        // raises the left side menu by 70 too. Outside the book, or during a slide, both return to
        // 0.
        upper.Shift = upper.Shift with { Y = inBook && isInPlace ? offset : 0 };
        sideMenuLeft.Shift = sideMenuLeft.Shift with { Y = inGroup && isInPlace ? offset : 0 };

        groupNameObject.Active = inGroup && isInPlace;
        groupName.Text = model.GetGroupName(group.Value);
        groupCategoryText.Text = PotLayoutSceneModel.GetGroupSymbol(group.Value);

        // Within the whole book exactly one of the two delete buttons shows; inside a group
        // neither does.
        deleteOnButton.Node.Active = inBook && !inGroup && !model.CoordDeleteMode;
        deleteOffButton.Node.Active = inBook && !inGroup && model.CoordDeleteMode;
        filterButton.Node.Active = category.Value is not (LayoutCategory.WEARING or LayoutCategory.COORDBOOK);
        SideMenu.ChangeCategory(category.Value, group.Value);
    }

    /// <summary>Slides all but the side menu's arrow out of view, or back.</summary>
    void ShowUiToggle()
    {
        showsUi = !showsUi;
        // Set before ShowControls, which then lowers the raised parts and hides the group's name
        // before the slide begins.
        isSliding = true;
        // Measured once, so that the side menu and the distance of the slide work with the same
        // height.
        var menuHeight = SideMenu.Box.Rect.Height;
        ShowControls();
        SideMenu.SetHide(showsUi, menuHeight);
        // Raised as the slide starts, not when it ends. SpringPause follows here, and its
        // SpringResume comes when the slide is done.
        OnActionEvent.Raise(showsUi ? LayoutAction.ShowUi : LayoutAction.HideUi);
        OnActionEvent.Raise(LayoutAction.SpringPause);

        // A tap during a slide turns it round; without this, the old and the new movement would
        // both pull at the box.
        Tween.Kill(Box);
        Box.TweenShiftY(showsUi ? 0 : -Box.Rect.Height - menuHeight, SlideTime)
            .OnDone(() =>
            {
                // Cleared before ShowControls, which otherwise would still take the screen to be
                // moving and leave the book's rows without their offset.
                isSliding = false;
                ShowControls();
                OnActionEvent.Raise(LayoutAction.SpringResume);
            });
    }
}
