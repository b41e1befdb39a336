/*
 * Loads the dress-up scene, connects its screens, and takes it all down again. Load builds the
 * model first, then the avatars from the model's outfits, then the footers and the screens that
 * read from both; only after that does FollowScreens route taps, flicks and footer events to their
 * handlers. Open starts the tutorial or the character creation where one is due. What lives as
 * long as the visit is tied to the node stay, so Unload ends it by destroying that node and then
 * clears the remaining state.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

/// <summary>The editor of the two avatars' outfits.</summary>
public sealed partial class DressupScene : AbstractEditorScene
{
    /// <summary>A <see cref="CharacterCreate.Parameter"/>, which goes back under <see cref="FromDressupArgument"/>.</summary>
    public const string CharacterCreateArgument = "character_create", FromDressupArgument = "fromdressup";

    /// <summary>About two outfits and an undo history. Hair takes some 4 MB a set.</summary>
    const int ItemsInMemory = 36;

    /// <summary>
    /// CreateAvorinsAsync waits for these clips for both avatars, so the first play of each needn't
    /// load it.
    /// </summary>
    static readonly AnimationType[] PreLoadAnimations = [AnimationType.Idle, AnimationType.Turn, AnimationType.Run, AnimationType.Refuse];

    [FromTemplate] Camera sceneCamera = null!;

    /// <summary>By their numbers, 1 and 2.</summary>
    readonly Dictionary<int, DressupAvorin> avorins = [];

    /// <summary>
    /// These stay null until Load fills them, each from the ones before it, so the order of the
    /// steps there can't be changed freely.
    /// </summary>
    DressupSceneModel model = null!;
    DressupFooterHandler footerHandler = null!;
    DressupCoordHandler coordHandler = null!;
    DressupClosetLayer closetLayer = null!;
    DressupMainLayer mainLayer = null!;
    CharacterCreate.Parameter? characterCreate;

    public IReadOnlyDictionary<int, DressupAvorin> Avorins => avorins;

    /// <summary>
    /// Holds only between CreateAvorinsAsync and Unload, since the model looks up avatars 1 and 2
    /// by key and a missing one throws.
    /// </summary>
    protected override bool IsChanged => model.IsChanged(avorins);

    DressupSideMenu SideMenu => footerHandler.SideMenu;

    protected override async Task Load((string Key, object Value)[] args)
    {
        // Both modes need exactly one argument; with none or several the scene opens as an
        // ordinary visit.
        tutorialMode = args.Length == 1 && args.Last<bool>(FromTutorialArgument);
        characterCreate = args.Length == 1 ? args.Last<CharacterCreate.Parameter>(CharacterCreateArgument) : null;
        // A new player's looks exist only here, and would be lost on the way to the title.
        using var looks = characterCreate == null ? null : Network.StayOnLostConnection();
        // Character creation goes on after a failed reload; any other visit ends here with the
        // failure.
        if (await ReloadAsync(reloadAsset: false) is { } failure && characterCreate == null) throw failure;

        stay = new Node("stay", Node);
        SoundHandler.PlayBgm(Service.EventSkin.GetCurrentBgmPath(SceneType.Dressup));
        await CreateModelAsync();
        // One count is shared by both avatars and the footers, so all of them go by the same
        // limit.
        var layeringCount = new LayeringCount(UserModel.Account.MaxCount);
        await CreateAvorinsAsync(layeringCount, stay);
        await model.LoadCoordListAsync();
        await model.CreateThemeCompleteList();

        // The model counts from 0 and the avatars from 1: creating index 1 selects avatar 2, and
        // an ordinary visit, with index 0, selects avatar 1.
        lastAvorinIndex = model.CharacterCreateIndex + 1;
        currentSelectType = SelectType.Wearing;
        await OpenFootersAsync(layeringCount, stay);
        await OpenScreensAsync(stay);
        // The first list is opened by hand, because CategoryObservable has no subscriber here
        // until FollowScreens runs.
        ChangeCategory(old: (MainCategory.WEARING, DetailCategory.None), footerHandler.Current);
        FollowScreens(stay);
        lastSaveFailed = false;
        Network.StayOnLostConnection().AddTo(stay);
        // Creation warns whatever has changed. Try-ons and the tutorial get no question on
        // closing.
        if (characterCreate != null) WarnBeforeClosing(() => true).AddTo(stay);
        else if (!model.IsTryOn() && !tutorialMode) AskBeforeClosing(SettleChangesAsync).AddTo(stay);
    }

    protected override void Open()
    {
        var process = new DressupProcess(LayerHandler).AddTo(stay!);
        // Only a creation whose Count is 0 starts the guided process; Left ends either process
        // when the scene is left.
        if (characterCreate is { Count: 0 }) process.StartCharacterCreate().Forget(Left);
        else if (tutorialMode) process.Start().Forget(Left);
    }

    protected override async Task Unload()
    {
        avorinSubscriptions.Clear();
        // May be null if Load threw at the reload, before the node was made.
        stay?.Destroy();
        avorins.Clear();
        heldAside.Clear();
        wearingView = null;
        themeView = null;
        bodyScaleView = null;
        // Static delegates outlive the scene, and those that read avorins or model would keep it
        // in memory and answer for avatars that are gone.
        DisplayItem.IsFavoriteFunc = null;
        DisplayItem.GetHaveCountFunc = null;
        DisplayItem.IsEquipedFunc = null;
        DisplayItem.GetSelectIndexFunc = null;

        // Left by another way than back to the photo booth, the next visit mustn't end there.
        TemporaryData.Remove(TemporaryKey.PhotoBoothId);
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle);
        await base.Unload();
    }

    protected override void OnBack()
    {
        // The back key does nothing during character creation, nor once leaving has begun.
        if (characterCreate == null && !Left.IsCancellationRequested) OnAction("close");
    }

    async Task CreateModelAsync()
    {
        var opened = LocalData.GetFromJson<LatestUpdateTime>(LocalSaveKey.LatestUpdateTime);
        model = new(UserModel, Master, Service.Sorting, opened.OpenDressup, debug: false, characterCreate);
        SetupLists(model, FilterUsingScene.DreessUp, FilterUsingScene.DressUpTheme);
        DisplayItem.IsFavoriteFunc = UserModel.Wishlist.IsFavorite;
        // The delegates look at avorins and currentSelectType when they are called, so they can be
        // set before the avatars exist.
        DisplayItem.GetHaveCountFunc = id => model.CalcHaveCount(id, avorins);
        DisplayItem.IsEquipedFunc = id => (IsEquipped(1, id), IsEquipped(2, id));
        DisplayItem.GetSelectIndexFunc = () => currentSelectType.ToAvorinIndex();
        // A try-on leaves the stored time and the notice alone, so new items are still new at the
        // next ordinary visit.
        if (model.IsTryOn()) return;

        // The model keeps the earlier time, so what has come since then is new during this visit.
        opened.OpenDressup = TimeUtility.GetCurrentUnixTimestampMillis();
        LocalData.SetToJson(LocalSaveKey.LatestUpdateTime, opened);
        await UserModel.Notice.RemoveAsync(NoticeType.Dressup);
    }

    async Task CreateAvorinsAsync(LayeringCount layeringCount, Node owner)
    {
        var outfits = model.GetCoordinates();
        var figures = await AvorinCreator.CreateSelfAsync(outfits, parent: null);
        // Moves the avatar that isn't being created down by 100: for index 0 that is figures[1],
        // for index 1 figures[0].
        if (characterCreate is { Index: var index }) figures[1 - index].SetOffsetPosition(0, -100, 0);
        // Figures and outfits share their positions, and position 0 becomes key 1, which the model
        // relies on.
        for (var i = 0; i < figures.Length; i++) avorins[i + 1] = new DressupAvorin(figures[i], outfits[i], layeringCount).AddTo(owner);

        await Task.WhenAll(
            LoadClipsAsync(avorins.Values.SelectMany(avatar => avatar.GetAnimationPaths(PreLoadAnimations))),
            LoadItemsAsync(UserFashionModel.DefaultFashionItem.Values));
    }

    Task OpenFootersAsync(LayeringCount layeringCount, Node owner)
    {
        footerHandler = new DressupFooterHandler(
            AppHandlers, model.CharacterCreateMode, tutorialMode, [.. model.GetNewTypes()], model.GetColorList, layeringCount).AddTo(owner);
        // The limit is read again with each count, so a limit raised during the visit shows at the
        // next change of the count.
        var bookSlots = UserModel.Fashion.CoordSaveCount.Select(count => (count, UserModel.Fashion.CoordSaveLimit));
        // The "or" joins the scenes within the pattern, so a try-on is required for all four of
        // them.
        var isTryOn = model.IsTryOn() && SceneHandler.BeforeScene is SceneType.Shop or SceneType.Vip or SceneType.Pot or SceneType.BivarsTour;
        return footerHandler.CreateAsync(MainCategory.ALL, model.SortingParam.IsValidFilter, bookSlots, isTryOn);
    }

    async Task OpenScreensAsync(Node owner)
    {
        // Needs the footers already: the light setting comes from their side menu, and the main
        // layer starts at their height.
        closetLayer = await OpenAsync<DressupClosetLayer>();
        closetLayer.SetLightProperty(SideMenu.IsLightObservable);
        coordHandler = new DressupCoordHandler(AppHandlers, model, footerHandler).AddTo(owner);
        await coordHandler.CreateAsync();
        mainLayer = await OpenAsync<DressupMainLayer>();
        mainLayer.Setup(
            sceneCamera, avorins, MainCategory.ALL.SelectAvorin(lastAvorinIndex), footerHandler.HeightProperty.CurrentValue, UpdateScroll,
            characterCreate?.Index ?? -1);
    }

    void FollowScreens(Node owner)
    {
        var book = coordHandler.CoordView;
        closetLayer.Selected.Subscribe(tap => SelectItem(tap.AvorinIndex, tap.Id)).AddTo(owner);
        book.Selected.Subscribe(id => SelectCoordAsync(id).Forget(Left)).AddTo(owner);
        closetLayer.Flicked.Merge(book.Flicked).Subscribe(OnClosetFlicked).AddTo(owner);
        // The incoming value is dropped and IsSliding read instead, as the event may come from
        // either the closet or the book.
        closetLayer.IsSliding.Merge(book.IsSliding).Subscribe(_ => footerHandler.SetFooterCategoryInteractable(!IsSliding)).AddTo(owner);
        mainLayer.OnSelectIndex.Subscribe(OnSelectAvorin).AddTo(owner);
        mainLayer.Wheeled.Subscribe(TurnWheel).AddTo(owner);

        footerHandler.CategoryObservable.Subscribe(change => ChangeCategory(change.Old, change.New)).AddTo(owner);
        footerHandler.HeightProperty.Subscribe(mainLayer.UpdateFooterHeight).AddTo(owner);
        footerHandler.OnSelectColorEvent.Subscribe(OnSelectMakeupColor).AddTo(owner);
        // History is taken when an edit begins, before UpdateFaceEditorValues alters the face, so
        // an undo leads back to the state before it.
        footerHandler.FaceEditBegan.Subscribe(_ => SelectedAvorin?.PushHistory()).AddTo(owner);
        footerHandler.OnChangeFaceEditorValueEvent.Subscribe(UpdateFaceEditorValues).AddTo(owner);
        footerHandler.MainFooter.OnActionEvent.Subscribe(OnAction).AddTo(owner);
        // The first value of each switch is skipped, so only later ones reach SwitchLight and
        // SwitchZoom.
        SideMenu.IsLightObservable.Skip(1).Subscribe(SwitchLight).AddTo(owner);
        SideMenu.CanZoomObservable.Skip(1).Subscribe(SwitchZoom).AddTo(owner);
    }

    /// <summary>
    /// Leaving the scene ends the wait with a cancellation, though not the loads themselves. A load
    /// that yields nothing gives null instead of throwing.
    /// </summary>
    Task LoadClipsAsync(IEnumerable<string> paths) =>
        Task.WhenAll(paths.Select(path => AssetLoader.Animation.LoadAsync(path, "").FirstOrDefaultAsync())).WaitAsync(Left);

    /// <summary>
    /// Keeps items in memory, so that they go on together and without a wait, also at an undo.
    /// False if one of them can't be had, which the asset handler reports.
    /// </summary>
    async Task<bool> LoadItemsAsync(IEnumerable<string> ids)
    {
        // A long visit would otherwise end with the whole wardrobe in memory.
        var cache = AssetLoader.SelfAvorinItem;
        // Trimming comes before the load, so it can't drop what the next step brings in.
        cache.Compress(ItemsInMemory);
        var items = await Task.WhenAll(ids.Select(id => cache.LoadAsync(id, "").FirstOrDefaultAsync())).WaitAsync(Left);
        // True also for an empty list of ids.
        return items.All(item => item != null);
    }
}
