namespace Varnel.Ostrel.Home;

using Corvel.Scene;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using static Varnel.Ostrel.Proto.AnimationType;

/// <summary>The player's own room with its items, its tree and the two avatars. It adds the hub, which lies over it.</summary>
public sealed partial class PotScene : AbstractRoomScene
{
    /// <summary>True has the hub open the settings of what stays on during care.</summary>
    public const string OpenLockSettingArgument = "openlocksetting";

    /// <summary>The closest view in which the avatars with their names and the tree's balloon fit between header and banners.</summary>
    public const float ArrivalSize = 8.2f, ArrivalHeight = 2.8f;

    /// <summary>The clips that must start without a wait.</summary>
    static readonly AnimationType[] PreLoadAnimations =
    [
        Idle, AnimationType.Reaction, Walk, Run, CareJump, CareLanding, ToiletIdleA, ToiletIdleB, BathIdle, BedIdle, EatIdle,
        ToiletIdle2A, ToiletIdle2B, BathIdle2, BedIdle2Start, BedIdle2Loop, BedIdle2End, ToiletWalk, BathWalk, BedWalk, FureaiIdle,
        SharingFruitGoA, SharingFruitGoB, SharingFruitBackA, SharingFruitBackB, SharingFruitBack2A, SharingFruitBack2B,
    ];

    PotSceneModel? model;
    PotOperator potOperator = null!;
    CellMap potMap = null!;
    PotController? avorinController;

    /// <summary>The view is where the player wants it, so it doesn't settle by itself.</summary>
    bool isCameraPlaced;

    PotSceneModel Model => model!;
    PotController Avorins => avorinController!;

    protected override async Task Load((string Key, object Value)[] args)
    {
        isCameraPlaced = false;
        isFromAvorinTap = false;
        rewardCache = null;
        if (await ReloadAsync(reloadAsset: true) is { } failure) throw failure;
        if (await UserModel.LoginBonus.FetchAsync())
        {
            SetSchemeParameter(SchemeParameter);  // it comes back with the player
            SceneHandler.LoadScene(SceneType.LoginBonus);
            return;
        }

        var room = EnterRoom(visit: false);
        var layouts = UserModel.Pot.GetLayouts();
        model = new(Network, Master, UserModel, LocalData, TemporaryData, ActionFrom.Mypot);
        var placed = layouts.Select(item => item.ItemId);
        await model.LoadAsync(placed.Where(id => Master.Item.GetAttributes(id).Contains(ItemAttribute.Fureai)));
        await BuildRoomAsync(room, layouts);
        var gestures = await OpenAsync<GestureLayer>();
        await OpenHeaderAsync();
        globalHeader.StaminaTab.ClickedRecoveryButton.SubscribeFlow(OpenRecoveryEnergyPopupAsync).AddTo(room);
        await AddHubAsync(openLockSetting: args.Last<bool>(OpenLockSettingArgument));

        potLayouter.DisplayAllItems(skipStart: false);
        FollowStreams(room);
        FollowGestures(gestures, room);
        RestoreView();
    }

    protected override async Task Unload()
    {
        await StopObjectAnimationAsync();
        if (IsInRoom) TemporaryData.Add(TemporaryKey.CameraZoom, cameraHandler.ZoomScale);

        LeaveRoom();
        model = null;
        avorinController = null;

        LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.ItemGet);
        LayerHandler.ForceRemoveLayer(LayerType.Front, SubLayerType.TutorialMessage);
        await base.Unload();
    }

    protected override void OnUpdate() => avorinController?.Update();

    protected override void OnBack()
    {
        if (avorinController?.Operable.CurrentValue.IsOpeable() != false) AskForTitleAsync().Forget(Gone);
    }

    protected override void ApplicationFocus(AppFocusType type)
    {
        if (type == AppFocusType.Unfocus) return;

        UserModel.Care.RefreshStatus();
        UserModel.Care.LoadMissingAsync().Forget(Gone);
    }

    async Task BuildRoomAsync(Node room, IReadOnlyList<PotEquipItem> layouts)
    {
        potMap = new(CellSettings);
        await LoadEffectsAsync(await Service.EventSkin.GetCurrentEffect());
        avorinController = new PotController(potMap, UserModel.Care, UserModel.Notice).AddTo(room);
        Avorins.UpdatePositionSubject.Subscribe(potMap.SetCellObject).AddTo(room);
        await Avorins.CreateObjectAsync(room, layouts, AssetLoader.PotItem, SoundHandler);
        var pair = PotAvorin.CreateParametor.OwnPair(UserModel, PotDefine.MyPotPosition, PotDefine.MyPotDirection);
        await Avorins.CreateAvorinsAsync(room, pair);
        var clips = Avorins.GetAnimationPaths(PreLoadAnimations);
        await AssetLoader.Animation.PreloadAsync(clips);

        await potLayouter.CreateSelfAsync(layouts);
        FindTree(Model.CurrentTreeInfo.CurrentValue);
        potLayouter.StartMusic(Service.EventSkin.GetCurrentBgmPath(SceneType.Pot));
    }

    Task AddHubAsync(bool openLockSetting)
    {
        var interrupt = Model.HasFirstFureaiItemId() || openLockSetting;
        potOperator = new(potMap, Avorins, potLayouter, currentTree, interrupt, StopObjectAnimationAsync);
        potOperator.OnStartAction += StartAction;
        potOperator.OnHideUi += HideUi;
        potOperator.OnPeepHeader += PeepHeader;
        potOperator.OnMoveFrontHeader += MoveFrontHeader;
        potOperator.OnSharingFruit += SharingFruitModeSelector;
        return SceneHandler.AddSceneAsync(
            SceneType.PotMainOperation,
            (PotMainOperationScene.SchemeArgument, SchemeParameter),
            (PotMainOperationScene.OperatorArgument, potOperator),
            (OpenLockSettingArgument, openLockSetting));
    }

    void FollowStreams(Node room)
    {
        FollowRoom(Avorins, Model.CurrentTreeInfo);
        Avorins.Operable.Subscribe(reason => ShowIcons(reason.IsOpeable())).AddTo(room);

        // The title of the music shows once, if the room begins in the player's hands.
        Avorins.Operable.Take(2).Where(reason => reason.IsOpeable()).Subscribe(_ => potLayouter.ShowMusicTitle()).AddTo(room);
        UserModel.Notice.AddSubject.Where(IsSharingNotice).AsUnitObservable()
            .Merge(UserModel.Account.HasActiveSubscription.AsUnitObservable())
            .Subscribe(_ => Avorins.SetActiveBaloon(Reason)).AddTo(room);
        UserModel.Care.UpdateObservable.Subscribe(Avorins.UpdateCareStatus).AddTo(room);
        var neighbourCame = UserModel.Notice.AddSubject.Where(type => type == NoticeType.Visitor).AsUnitObservable();
        TimeUtility.GetNewDayObservable().Merge(FruitEnds(Model.CurrentTreeInfo)).Merge(neighbourCame)
            .Subscribe(_ => RenewAsync().Forget(Left)).AddTo(room);
    }

    /// <summary>
    /// With a new day the tree can be watered again, and a pass refill the energy. Fruit falls when its time is over, and what a neighbour
    /// has left shows with the badge that tells of them.
    /// </summary>
    async Task RenewAsync()
    {
        await Wait.Until(() => Reason.IsOpeable(), Left);
        Avorins.SetActiveBaloon(Reason);
        if (currentTree != null) await ReloadTreeAsync(currentTree);
    }

    void RestoreView()
    {
        cameraHandler.SetPlayMode();
        if (TemporaryData.ContainsKey(TemporaryKey.CameraZoom))
        {
            isCameraPlaced = true;
            cameraHandler.SetScale(TemporaryData.Pop<float>(TemporaryKey.CameraZoom));
        }

        // However far the view is, the tree's balloon stays clear of the header.
        var size = Math.Max(cameraHandler.CurrentOrthographicSize, ArrivalSize);
        var far = (size - ArrivalSize) / (cameraHandler.ViewModeOrthographicSize - ArrivalSize);
        cameraHandler.MoveCamera(new(0, float.Lerp(ArrivalHeight, SettleHeight, far), 0), size, duration: 0, Ease.Linear);
    }

    async Task AskForTitleAsync()
    {
        if (await ConfirmAsync(title: "", "タイトルに戻りますか？", layer: LayerType.Front)) SceneHandler.LoadScene(SceneType.Title);
    }

    /// <summary>Awaits the callback of an animation or a presentation, but not beyond the stay.</summary>
    Task PlayAsync(Action<Action> start) => Callbacks.WaitAsync(start, Left);
}
