/*
 * Shows or hides the tool buttons and counters by list and mode, and slides the tool panel in and
 * out. The states of light, zoom and panel are kept here and flipped by clicks that OnCreate wires
 * up, while the remaining buttons just send a key through Event. SetTryOn must run before
 * SetCategory, which reads the stored flag but doesn't run again when it changes.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Outfit;
using static MainCategory;

/// <summary>What floats above the footer: the sliding panel of tools at the right, buttons and counters at the left.</summary>
public sealed class DressupSideMenu : Component
{
    const double SlideTime = 0.2;

    [FromTemplate] Q7Button resetButton = null!, undoButton = null!, swapButton = null!, lightButton = null!, zoomButton = null!;
    [FromTemplate] Q7Button menuOpenButton = null!, coordSaveButton = null!, coordGroupEditButton = null!, careSettingBtn = null!;
    [FromTemplate] ToggledGraphic lightToggledGraphic = null!, zoomToggledGraphic = null!, menuOpenToggledGraphic = null!;
    [FromTemplate] Q7RawImage swapImage = null!;
    [FromTemplate] Box menuRootObj = null!;
    [FromTemplate] Node inTryOn = null!, coordCountObject = null!, layeringRoot = null!;
    [FromTemplate] Label coordCount = null!, itemCategoryText = null!, layeringCount = null!;

    readonly Property<bool> isLightProperty = new(true), canZoomProperty = new(false);
    /// <summary>
    /// The panel counts as open from the start, so the first click on its button closes it.
    /// </summary>
    bool isTryOn, isMenuOpen = true;

    /// <summary>The keys of the actions that the player asks for.</summary>
    public Observable<string> Event => Observable.Merge(
        coordGroupEditButton.Clicked.Select(_ => "edit_coord_group"),
        coordSaveButton.Clicked.Select(_ => "save"),
        resetButton.Clicked.Select(_ => "reset"),
        undoButton.Clicked.Select(_ => "undo"),
        swapButton.Clicked.Select(_ => "swap"),
        careSettingBtn.Clicked.Select(_ => "setting"));

    public Observable<bool> IsLightObservable => isLightProperty;
    public Observable<bool> CanZoomObservable => canZoomProperty;

    public void SetCoordCount(Observable<(int Count, int Max)> slots) =>
        slots.Subscribe(now => coordCount.Text = $"{now.Count}/{now.Max}").AddTo(this);

    public void SetTryOn(bool isTryOn) => inTryOn.Active = this.isTryOn = isTryOn;

    public void EnableUndo(bool enable) => undoButton.Interactable = enable;

    public void EnableReset(bool enable) => resetButton.Interactable = enable;

    public void SetSwapButtonthumbnail(string url) => swapImage.SetTextureAsync(url, setNativeSize: false);

    public void SetCategory(MainCategory mainCategory, bool isTutorial, DetailCategory detailCategory)
    {
        // True for the two lists that go without save, undo, swap and reset. WEARING still has
        // zoom, and outside try-on the care setting; BODYSCALE has neither.
        var showsBoth = mainCategory is WEARING or BODYSCALE;
        coordCountObject.Active = !isTryOn && detailCategory == DetailCategory.CoordAll;
        coordGroupEditButton.Node.Active = !isTryOn && detailCategory.IsCoordGroup();
        coordSaveButton.Node.Active = !isTryOn && !showsBoth && mainCategory != COORDBOOK;
        careSettingBtn.Node.Active = !isTryOn && mainCategory == WEARING;
        // In the tutorial the button stays visible where the list has it, but can't be pressed.
        careSettingBtn.Interactable = !isTutorial;
        undoButton.Node.Active = swapButton.Node.Active = !showsBoth;
        // FACE and MAKEUP keep undo and swap but lose reset here and zoom below.
        resetButton.Node.Active = !showsBoth && mainCategory is not (FACE or MAKEUP);
        zoomButton.Node.Active = mainCategory is not (FACE or MAKEUP or BODYSCALE);
    }

    /// <summary>The counter of layered items. Without a limit it is hidden.</summary>
    public void SetMaxCount(string title, int current, int max)
    {
        // SetLayeringCount passes a limit of 0 for types that don't layer. Two items with a limit
        // of 5 read "2/5".
        layeringRoot.Active = max > 0;
        itemCategoryText.Text = title;
        layeringCount.Text = $"{current}/{max}";
    }

    public void OpenSideMenu(bool isOpen)
    {
        // Stored here and not in the click handler, so that the next click also reverses a call
        // that came from elsewhere.
        isMenuOpen = isOpen;
        menuOpenToggledGraphic.Set(isOpen);
        Tween.Kill(menuRootObj);
        // Closed means shifted by the panel's own width: one that is 180 wide slides 180 along X,
        // and opening brings it back to 0.
        menuRootObj.TweenShiftX(isOpen ? 0 : menuRootObj.Rect.Width, SlideTime).Ease(Ease.OutCubic);
    }

    protected override void OnCreate()
    {
        lightButton.Clicked.Subscribe(_ => isLightProperty.Value = !isLightProperty.Value).AddTo(this);
        zoomButton.Clicked.Subscribe(_ => canZoomProperty.Value = !canZoomProperty.Value).AddTo(this);
        menuOpenButton.Clicked.Subscribe(_ => OpenSideMenu(!isMenuOpen)).AddTo(this);
        // The graphics follow the properties and not the clicks, so they show the same value that
        // IsLightObservable and CanZoomObservable hand out.
        isLightProperty.Subscribe(lightToggledGraphic.Set).AddTo(this);
        canZoomProperty.Subscribe(zoomToggledGraphic.Set).AddTo(this);
    }
}
