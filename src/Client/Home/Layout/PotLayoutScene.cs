/*
 * Builds the editor, answers its lifecycle calls, and saves or leaves. Load creates the parts in
 * the order in which they need each other and ties them to stay, the node that Unload destroys to
 * take them down together. Leaving goes from CloseAsync through SettleChangesAsync, which is given
 * ApplyLayoutsAsync for saving, and moves on only if the result is true. The apply button reaches
 * ApplyLayoutsAsync through LayoutApplyAsync and stays in the editor.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Tutorial;

/// <summary>The layout editor: the player's room above, the owned room items below. Nothing is saved until the layout is applied.</summary>
public sealed partial class PotLayoutScene : AbstractEditorScene
{
    const float FirstCameraHeight = -2.5f;
    const int BackItemOffset = -3;

    /// <summary>
    /// CreateAvorinsAsync reads this by the avatar's index, so it needs an entry for each avatar of
    /// the pair.
    /// </summary>
    static readonly Vector2Int[] MyPotPosition = [new(4, 7), new(7, 4)];
    static readonly AnimationType[] PreLoadAnimations = [AnimationType.CareJump, AnimationType.CareLanding];

    [FromTemplate] Camera sceneCamera = null!;

    /// <summary>Edits a layout that stays on this device.</summary>
    [FromTemplate] bool debugMode;

    PotLayoutSceneModel model = null!;
    PotLayoutItemSelectUtility utility = null!;
    PotLayouter potLayouter = null!;
    PotCameraHandler cameraHandler = null!;
    SimplePotController potController = null!;
    PotLayoutItemSelectLayer selector = null!;
    CoordGroupEditor<PotCoordGroupEditLayer> groupEditor = null!;

    protected override bool IsChanged => model.IsChanged(CurrentLayout);

    protected override async Task Load((string Key, object Value)[] args)
    {
        lastSaveFailed = false;
        // True only for exactly one argument, with this key and the value true; a longer list
        // fails the pattern.
        tutorialMode = args is [(FromTutorialArgument, true)];
        if (await ReloadAsync(reloadAsset: false) is { } failure) throw failure;

        var layout = debugMode ? UserModel.Pot.GetLayouts() : UserModel.Pot.GetOriginLayouts();
        cameraHandler = new(sceneCamera, visit: false);
        potController = new(new CellMap(CellSettings), AssetLoader.PotItem, SoundHandler);
        stay = new Node("stay", Node);
        potLayouter = new(
            cameraHandler.ViewModeOrthographicSize, layoutMode: true, stay, sceneCamera.Node, AssetLoader, LayerHandler.SafeAreaSize,
            itemMaster: Master.Item);
        Disposable.Combine(cameraHandler, potController, potLayouter).AddTo(stay);

        await potController.CreateObjectAsync(stay, layout);
        // potController and potLayouter have to exist by now, since the model is given
        // IsPlacedInScene, which reads both.
        await CreateModelAsync();
        cameraHandler.SetViewMode(FirstCameraHeight);
        await potLayouter.CreateSelfAsync(layout);
        KeepUnloaded(layout);
        cameraHandler.IsViewMode.Subscribe(potLayouter.SetViewMode).AddTo(stay);

        FollowGestures(await OpenAsync<GestureLayer>());
        await OpenSelectorAsync();
        groupEditor = new CoordGroupEditor<PotCoordGroupEditLayer>(
            AppHandlers, model, () => OpenAsync<PotCoordGroupEditLayer>(), onSaved: ShowRoomSets).AddTo(stay);
        await LoadRoomSetsAsync();
        await model.CreateThemeCompleteList();
        var avorins = await CreateAvorinsAsync(stay);
        // Needs the selector's side menu and the avatars, so it comes after both, and before
        // ShowLayoutState, which plays the music through it.
        utility = new(
            SoundHandler, AssetLoader.PotItem, potLayouter, avorins, selector.SideMenu,
            () => Service.EventSkin.GetCurrentBgmPath(SceneType.Pot));

        FollowCamera();
        await CreateOverviewAsync();
        potLayouter.DisplayAllItems(skipStart: false);
        potController.StartAgent();
        ShowLayoutState();
        Network.StayOnLostConnection().AddTo(stay);
        if (!model.IsTryOn() && !tutorialMode) AskBeforeClosing(SettleChangesAsync).AddTo(stay);
    }

    protected override void Open()
    {
        if (tutorialMode)
            new Narrator(LayerHandler).AddTo(stay!)
                .TellAsync("ペロリンのファッションに合うような\nインテリアを選んでみましょう\nよりこまかくアイテムを探すには\n下のタブを使うと便利です♪").Forget(Left);
    }

    protected override async Task Unload()
    {
        // cameraHandler and potController are assigned before stay, so a live stay means that both
        // exist. After a Load that failed early there may be none.
        if (stay.Live() is not null)
        {
            cameraHandler.Stop();
            potController.StopAgent();
        }
        stay?.Destroy();
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle);
        await base.Unload();
    }

    protected override void OnUpdate()
    {
        if (stay.Live() is not null) potController.Update();
    }

    /// <summary>
    /// With the overview open, back only closes it; the next one asks to leave the editor.
    /// </summary>
    protected override void OnBack() => OnAction(overviewShown ? LayoutAction.ZoomMode : LayoutAction.Close);

    async Task CreateModelAsync()
    {
        var opened = LocalData.GetFromJson<LatestUpdateTime>(LocalSaveKey.LatestUpdateTime);
        // The model gets the time of the previous visit before it is overwritten below; the other
        // way round, nothing already owned would count as new.
        model = new(UserModel, Master, Service.Sorting, opened.OpenPotLayout, IsPlacedInScene, debugMode);
        SetupLists(model, FilterUsingScene.PotLayout, FilterUsingScene.PotLayoutTheme);
        // A try-on doesn't count as a visit: the stored time and the notice stay as they were.
        if (model.IsTryOn()) return;

        opened.OpenPotLayout = TimeUtility.GetCurrentUnixTimestampMillis();
        LocalData.SetToJson(LocalSaveKey.LatestUpdateTime, opened);
        await UserModel.Notice.RemoveAsync(NoticeType.PotLayout);
    }

    async Task<Avorin[]> CreateAvorinsAsync(Node parent)
    {
        var pair = PotAvorin.CreateParametor.OwnPair(UserModel, MyPotPosition, PotDefine.MyPotDirection);
        var placed = await PotAvorin.MultiCreateSelfAsync(pair, parent);
        foreach (var (index, avorin) in placed.Index())
        {
            avorin.Place(index, BackItemOffset, MyPotPosition[index]);
            avorin.Entity.Animation.Play(AnimationType.Idle, blendTime: 0, loop: true);
        }

        var clips = placed.SelectMany(avorin => avorin.Entity.Animation.GetAnimationPaths(PreLoadAnimations));
        await AssetLoader.Animation.PreloadAsync(clips);
        return Array.ConvertAll(placed, avorin => avorin.Entity);
    }

    /// <summary>Asks first if there are changes, unless they were only tried on.</summary>
    async Task CloseAsync()
    {
        if (model.IsTryOn()) SceneHandler.LoadScene(model.OnBackScene);
        else if (await SettleChangesAsync()) await MovePotSceneAsync();
    }

    /// <summary>
    /// The type argument picks the generic overload, so this doesn't call itself.
    /// </summary>
    Task<bool> SettleChangesAsync() => SettleChangesAsync<PotLayoutConfirmPopup>(ApplyLayoutsAsync);

    async Task MovePotSceneAsync()
    {
        if (tutorialMode) await UserModel.Tutorial.UpdateStepAsync(TutorialStep.PotPreset);
        SceneHandler.LoadScene(tutorialMode ? SceneType.TutorialPot : SceneType.Pot);
    }

    async Task LayoutApplyAsync()
    {
        await WhenIdleAsync();
        // Read before the save, since a saved layout no longer differs. Without changes nothing is
        // sent, yet the toast still appears.
        var hasChanges = NeedsSaving;
        if (hasChanges && !await ApplyLayoutsAsync()) return;

        Toast("模様替えが完了しました", ToastType.Check);

        // Whoever saves on the way out hears of it in the room: here the notice would go with the scene.
        if (hasChanges) Service.QuestNotice.CheckProgress();
    }

    /// <summary>False if the player would rather keep the old tree, or has been told of a failure. The edited room stays.</summary>
    async Task<bool> ApplyLayoutsAsync()
    {
        // Taken once, so that the tree asked about below is the one that gets saved, whatever
        // happens to the room during the waits.
        var layout = CurrentLayout;
        // An empty Tree slot gives null, which counts as a changed tree too. The tutorial skips
        // the question.
        var replants = !tutorialMode && model.IsTreeChanged(layout.Find(item => SlotOf(item) == ItemType.Tree)?.ItemId);
        if (replants)
        {
            // A neighbour may have made it bear fruit meanwhile.
            var tree = await Network.TryCallAsync(to => new Tree.TreeClient(to).GetTreeInfoV2Async(new Empty()), repeatable: true)
                .WaitAsync(Left);
            // No answer, or a refusal below, returns false without touching lastSaveFailed, which
            // tells only of a failed save.
            if (tree == null) return false;

            var question = tree.TreeInfo.FruitsInfo != null
                ? "木の実が実っています。\n木の模様替えを行うと\n「木の実」はなくなってしまいます。\n保存しますか？"
                : "木を変更しています。\n模様替えを行うと「水やり」が\nリセットされます。\n保存しますか？";
            if (!await ConfirmAsync(title: "", question, layer: LayerType.Middle)) return false;
        }

        // AnyAsync subscribes and so starts the save. Catch turns a GrpcClientException into an
        // empty stream: an emission gives true, so lastSaveFailed becomes false; an empty stream
        // gives false, so it becomes true. Other exceptions pass on to the caller.
        var saved = model.ApplyLayouts(layout).Catch<Unit, GrpcClientException>(_ => Observable.Empty<Unit>());
        lastSaveFailed = !await saved.AnyAsync(Left);
        return !lastSaveFailed;
    }
}
