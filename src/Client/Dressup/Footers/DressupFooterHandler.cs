/*
 * Opens the bar that belongs to a main tab, keeps the current pair of main and detail category,
 * and publishes its changes and the footer's heights. CreateAsync comes first, because the other
 * methods reach through MainFooter. A tapped main tab runs ChangeMainCategoryAsync, which swaps
 * the bars. The new bar reports its first tab during its setup, and this report, like later taps
 * on its tabs, ends in SetCategory, where Current is set.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using ClosetList = (MainCategory Main, Outfit.DetailCategory Detail);

/// <summary>Runs the main bar and the bar above it. It knows which list is shown, and which one each tab showed last.</summary>
public sealed class DressupFooterHandler(
    IAppHandlers app, bool characterCreate, bool isTutorial, IReadOnlyCollection<DetailCategory> newTypes, GetColorList getColors,
    LayeringCount layeringCount) : AbstractHandler(app)
{
    static readonly Dictionary<MainCategory, SubLayerType> SubFooters = new()
    {
        [MainCategory.CLOTHES] = SubLayerType.DressupFashionFooter,
        [MainCategory.HAIR] = SubLayerType.DressupHairFooter,
        [MainCategory.ACCESSORY] = SubLayerType.DressupAccessaryFooter,
        [MainCategory.FACE] = SubLayerType.DressupFaceFooter,
        [MainCategory.MAKEUP] = SubLayerType.DressupMakeupFooter,
        [MainCategory.COORDBOOK] = SubLayerType.DressupCoordFooter,
    };

    readonly Dictionary<MainCategory, DetailCategory> lastDetails = [];
    readonly Signal<(ClosetList Old, ClosetList New)> categoryChanged = new();
    readonly Property<float> changeHeight = new(0), footerHeight = new(0);
    DressupSubFooter? subFooter;

    /// <summary>The main tab chosen last. Its bar may still be loading.</summary>
    MainCategory wanted;
    bool isTryOn;

    public DressupMainCategoryFooter MainFooter { get; private set; } = null!;
    public DressupSideMenu SideMenu => MainFooter.SideMenu;

    public ClosetList Current { get; private set; }
    public Observable<(ClosetList Old, ClosetList New)> CategoryObservable => categoryChanged;

    /// <summary>By how much the footer is higher than its main bar.</summary>
    public ReadOnlyReactiveProperty<float> HeightProperty => changeHeight;

    /// <summary>The top of the whole footer.</summary>
    public ReadOnlyReactiveProperty<float> FooterHeight => footerHeight;

    public Signal<int> OnSelectColorEvent { get; } = new();
    public Signal<Unit> FaceEditBegan { get; } = new();
    public Signal<(float X, float Y, float Scale)> OnChangeFaceEditorValueEvent { get; } = new();

    public async Task CreateAsync(MainCategory main, bool validFilter, Observable<(int Count, int Max)> bookSlots, bool isTryOn)
    {
        this.isTryOn = isTryOn;
        MainFooter = await OpenAsync<DressupMainCategoryFooter>();
        MainFooter.SetValidFilter(validFilter);
        SideMenu.SetCoordCount(bookSlots);
        SideMenu.SetTryOn(isTryOn);
        MainFooter.Setup(main, tab => ChangeMainCategoryAsync(tab).Forget(Gone), isTryOn, newTypes, characterCreate);
        // Setup has reported the main tab by now, which started the loading of its bar. This waits
        // until SetCategory has taken that tab, so that the caller finds Current filled.
        await Wait.Until(() => Current.Main == main, Gone);
    }

    /// <summary>Shows a list as if its tabs had been tapped.</summary>
    public void UpdateSelect(MainCategory main, DetailCategory detail)
    {
        // Stored before anything opens, as SetupSubFooter reads it for the bar's first tab.
        lastDetails[main] = detail;
        if (main != wanted) MainFooter.UpdateSelect(main);
        else if (main == Current.Main) subFooter?.UpdateSelect(detail);
    }

    public void SetFooterCategoryInteractable(bool isInteractable)
    {
        MainFooter.SetToggleInteractable(isInteractable);
        subFooter?.SetToggleInteractable(isInteractable);
    }

    public void SetLayeringCount(ItemType type, int current)
    {
        // The named types come first; other layering types share the accessory limit. The rest get
        // a limit of 0, which hides the counter.
        var (title, max) = type switch
        {
            ItemType.Outer => ("アウター", layeringCount.Outer),
            ItemType.Inner => ("インナー", layeringCount.Inner),
            ItemType.AccessoryHair => ("エクステ", layeringCount.HairAcc),
            ItemType.AccessorySkin or ItemType.AccessoryEyemask => ("メイク", layeringCount.Makeup),
            _ => type.IsLayering() ? ("アクセサリー", layeringCount.Acc) : ("", 0),
        };
        SideMenu.SetMaxCount(title, current, max);
    }

    /// <summary>Shows a face part's palette and sliders, if the face's bar is open.</summary>
    /// <param name="colorSpecify">The colours that the worn part brings. Without any it takes those of its kind.</param>
    public void SetFaceDefaultValue(FaceAdjustItem? data, int colorIndex, IReadOnlyList<Color[]> colorSpecify)
    {
        if (subFooter is not DressupFaceFooter face) return;

        var own = colorSpecify.Select((shades, index) => KeyValuePair.Create(index, shades));
        // The part's own colours are keyed by their position. If there are none and getColors
        // gives null, the empty list goes on and Show hides the palette.
        face.Show(colorSpecify.Count > 0 ? own : getColors(Current.Detail) ?? own, colorIndex, data);
        UpdateHeights();
    }

    async Task ChangeMainCategoryAsync(MainCategory main)
    {
        // Set before the await, so that a later tap can overtake this one. If HAIR is tapped and
        // then FACE while the hair bar loads, wanted is FACE when that bar arrives, and the hair
        // call closes it and leaves.
        wanted = main;
        var opened = SubFooters.TryGetValue(main, out var key) ? await OpenAsync<DressupSubFooter>(LayerType.Middle, key) : null;
        // A bar that is already in use must return here, before the code below closes it.
        if (opened != null && opened == subFooter) return;
        if (main != wanted)
        {
            opened?.Close(force: true);
            return;
        }

        subFooter?.Close(force: true);
        // Must be set before the setup, whose first report reaches UpdateHeights and measures this
        // bar.
        subFooter = opened;
        // Without a bar nobody reports a detail category, so the tab's first one is taken
        // directly.
        if (opened == null) SetCategory((main, DressupSceneModel.GetDetailCategories(main)[0]));
        else SetupSubFooter(opened, main);
    }

    void SetupSubFooter(DressupSubFooter footer, MainCategory main)
    {
        // Comes before Setup, which measures the tabs to place the highlight.
        if (footer is DressupHairFooter hair) hair.SetCharacterCreateMode(characterCreate);
        if (footer is DressupFaceFooter face)
        {
            face.ColorSelected.Subscribe(OnSelectColorEvent.Raise).AddTo(face);
            face.MoveBegan.Subscribe(FaceEditBegan.Raise).AddTo(face);
            face.PartMoved.Subscribe(OnChangeFaceEditorValueEvent.Raise).AddTo(face);
        }

        var first = lastDetails.GetValueOrDefault(main, DressupSceneModel.GetDetailCategories(main)[0]);
        footer.Setup(first, detail => SetCategory((main, detail)), isTryOn);
        footer.UpdateNewBadge(newTypes);
    }

    void SetCategory(ClosetList list)
    {
        var old = Current;
        Current = list;
        lastDetails[list.Main] = list.Detail;
        MainFooter.ChangeCategory(list.Main, list.Detail, isTutorial);
        UpdateHeights();
        // Raised last, so that listeners find Current and the heights up to date. Choosing the
        // same pair again raises nothing.
        if (list != old) categoryChanged.Raise((old, list));
    }

    void UpdateHeights()
    {
        // A sub bar that reaches 300 over a main bar of 120 gives a footer height of 300 and a
        // change of 180; without a sub bar these are 120 and 0.
        var height = subFooter?.GetHeight() ?? MainFooter.GetHeight();
        footerHeight.Value = height;
        changeHeight.Value = height - MainFooter.GetHeight();
        MainFooter.SetSideMenuPosition(height);
    }
}
