/*
 * Fits the main bar's tabs and buttons to the mode and to the list shown. Setup first arranges the
 * bar and then calls the inherited overload, which chooses the default tab and reports it to the
 * callback. DressupFooterHandler answers a change of list with ChangeCategory, which also updates
 * the side menu. Clicks on the bar's own buttons leave as string keys, merged with those of the
 * side menu.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Outfit;
using static MainCategory;

/// <summary>The main tabs between the close and the apply button. It carries the side menu.</summary>
[Screen(SubLayerType.DressupMainCategoryFooter, LayerType.Middle)]
public sealed class DressupMainCategoryFooter : DressupCategorySelectLayer<MainCategory>
{
    const double SideMenuTime = 0.1;

    [FromTemplate] Q7Button closeButton = null!, applyButton = null!, filterButton = null!;
    [FromTemplate] Q7Button deleteOnButton = null!, deleteOffButton = null!;
    [FromTemplate] ToggledGraphic applyCaption = null!;
    [FromTemplate] Node filterMark = null!;

    /// <summary>It takes the room of an apply button that is hidden.</summary>
    [FromTemplate] Box tabArea = null!;

    [FromTemplate] public DressupSideMenu SideMenu { get; private set; } = null!;

    /// <summary>The keys of its own actions and of the side menu's.</summary>
    public Observable<string> OnActionEvent => Observable.Merge(
        closeButton.Clicked.Select(_ => "close"),
        applyButton.Clicked.Select(_ => "apply"),
        filterButton.Clicked.Select(_ => "filter"),
        deleteOnButton.Clicked.Merge(deleteOffButton.Clicked).Select(_ => "coord_delete"),
        SideMenu.Event);

    public void Setup(
        MainCategory main, Action<MainCategory> onChangeCategory, bool isTryOn, IReadOnlyCollection<DetailCategory> newTypes,
        bool characterCreateMode)
    {
        applyButton.Node.Active = !isTryOn;
        // The width has to be final before the inherited Setup measures the tabs for the
        // highlight.
        if (isTryOn) tabArea.OffsetMax = tabArea.OffsetMax with { X = 0 };
        applyCaption.Set(characterCreateMode);
        closeButton.Node.Active = SideMenu.Node.Active = !characterCreateMode;
        ShowTabs(tab => !characterCreateMode || tab is ALL or CLOTHES or HAIR or FACE);
        Setup(main, onChangeCategory, isTryOn);
        // Follows the inherited Setup, which sets IsTryOn; ShowBadges reads it to grey the badges.
        ShowBadges(tab => newTypes.Any(type => Lists(tab, type)));
    }

    /// <summary>Shows the buttons that a list has.</summary>
    public void ChangeCategory(MainCategory category, DetailCategory detail, bool isTutorial)
    {
        SideMenu.SetCategory(category, isTutorial, detail);
        filterButton.Node.Active = category is not (WEARING or FAVORITES or BODYSCALE or COORDBOOK);
        deleteOnButton.Node.Active = detail == DetailCategory.CoordAll && !IsTryOn;
        // A change of list takes back what ShowDeleteMode(true) showed, so a list starts with the
        // delete mode's button hidden.
        deleteOffButton.Node.Active = false;
    }

    public void ShowDeleteMode(bool isOn)
    {
        deleteOnButton.Node.Active = !isOn;
        deleteOffButton.Node.Active = isOn;
    }

    public void SetSideMenuPosition(float height)
    {
        // Ends a move still under way, so that two tweens don't pull the menu to different
        // heights.
        Tween.Kill(SideMenu.Box);
        SideMenu.Box.TweenShiftY(height, SideMenuTime).Ease(Ease.OutSine);
    }

    public void SetValidFilter(bool valid) => filterMark.Active = valid;

    /// <summary>
    /// A tab with a single detail category has no row of lists above it and gets the normal
    /// highlight; with two or more, the other one is faded in.
    /// </summary>
    protected override void ShowHighlight(double time) =>
        ChangeTab(normal: DressupSceneModel.GetDetailCategories(CurrentCategory).Count == 1, time);

    /// <summary>
    /// ALL matches whatever type is new, so its badge shows as soon as newTypes has an entry.
    /// </summary>
    static bool Lists(MainCategory tab, DetailCategory type) => tab == ALL || DressupSceneModel.GetDetailCategories(tab).Contains(type);
}
