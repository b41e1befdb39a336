namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

/// <summary>Another player's room, with the player's own avatars as guests. Only <see cref="VisitHandler"/> loads it.</summary>
public sealed partial class PotVisitScene : AbstractScene, ITrailTargetHolder
{
    /// <summary>The server's <see cref="VisitorHomeReply"/>; the id of the tree whose growers are being visited.</summary>
    public const string VisitArgument = "visitparam", TreeArgument = "treeId";

    const string DefaultHostPerfume = "1033-1-012-CP";
    const float ViewHeight = 1.5f;
    const double NameTime = 4;

    static readonly SceneLoadParam HomewardFade = new(duration: 0.6f, FadeType.In, FadeType.Out);

    static readonly AnimationType[] PreLoadAnimations =
        [AnimationType.Idle, AnimationType.Run, AnimationType.CareJump, AnimationType.CareLanding];

    static readonly Dictionary<VisitType, UserEvent> VisitEvents = new()
    {
        [VisitType.Random] = UserEvent.VisitRandom,
        [VisitType.Return] = UserEvent.VisitReturn,
        [VisitType.Friend] = UserEvent.VisitFriend,
    };

    [FromTemplate] Camera camera = null!;

    VisitorHomeReply home = null!;
    CommonContentHandler content = null!;
    PotSceneModel model = null!;
    PotCameraHandler cameraHandler = null!;
    PotVisitController avorinController = null!;
    PotLayouter potLayouter = null!;
    PotActionEffector actionEffector = null!;

    /// <summary>Null if the item couldn't be loaded.</summary>
    TreeObject? currentTree;

    string HostCode => home.UserInfo.Mycode;
    bool IsTutorial => !UserModel.Tutorial.Completed;
    bool IsOperable => avorinController.Operable.CurrentValue;
    bool IsStallOpen => home.FleaMarketStatus == FleaMarketStatus.FleaMarketOpen && !IsTutorial;
    TreeOwner Owner => home.UserInfo.IsFriend ? TreeOwner.Friend : TreeOwner.Other;

    public Vector2 GetTargetPosition(Canvas canvas, TrailTag tag) =>
        tag == TrailTag.Tree && currentTree.Live() is { } tree ? camera.ToScreen(tree.GetIconPosition()) : Vector2.Zero;

    protected override async Task Load((string Key, object Value)[] args)
    {
        if (args.Last<VisitorHomeReply>(VisitArgument) is not { } reply)
        {
            ReturnPotScene();
            return;
        }

        home = reply;
        await ReloadAsync(reloadAsset: false);
        var worn = home.Coord.Coordinate1.Wearing.ToIds().Concat(home.Coord.Coordinate2.Wearing.ToIds());
        await ItemAssetsDownloadRequest(worn.Concat(home.PotItems.Select(item => item.ItemId)));

        var visit = new Node("stay", Node);
        var tagName = UserModel.Account.GetFriendTagNameProperty(home.UserInfo.FriendTagId).CurrentValue;
        var profile = new ProfileData(myself: HostCode == UserModel.Account.Mycode, home, tagName);
        content = new CommonContentHandler(AppHandlers, AssetLoader, SoundHandler, profile).AddTo(visit);
        Service.Tutorial.SetRandomVisitAction(content.Visit.RandomVisit);
        model = new(HostCode, home.TreeInfo, Network, Master, UserModel, LocalData, content.Visit.VisitType);
        CreateRoomParts(visit);
        stay = visit;

        await BuildRoomAsync(stay);
        await OpenScreensAsync(stay, profile, args.Last<string>(TreeArgument));
        FollowStreams(stay);
        cameraHandler.SetViewMode(ViewHeight);
        UserEventTracker.TrackEvent(UserEvent.VisitAnywhere);
        if (VisitEvents.TryGetValue(content.Visit.VisitType, out var visitEvent)) UserEventTracker.TrackEvent(visitEvent);

        potLayouter.DisplayAllItems(skipStart: false);
        avorinController.Initialize();
        StartHostsAtPlay();
    }

    protected override void Open()
    {
        if (Left.IsCancellationRequested) return;

        avorinController.Start(PotDefine.VisitPotPositions);
        currentTree?.PeepIcon();
        potLayouter.ShowMusicTitle();
        HideNamesAsync().Forget(Left);
        StartTutorial();
    }

    protected override async Task Unload()
    {
        BackKeyIgnore = false;
        Service.Tutorial.SetRandomVisitAction(null);
        if (stay != null) cameraHandler.Stop();
        stay?.Destroy();
        stay = null;
        tutorialProcess = null;
        isTreeBusy = false;

        Service.Header.CloseHeader(force: true);
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle);
        await base.Unload();
    }

    protected override void OnUpdate()
    {
        if (stay != null) avorinController.Update();
    }

    protected override void OnBack()
    {
        if (!IsTutorial && stay != null && IsOperable) ReturnPotScene();
    }

    void ReturnPotScene() => SceneHandler.LoadScene(IsTutorial ? SceneType.TutorialPot : SceneType.Pot, HomewardFade);

    void CreateRoomParts(Node owner)
    {
        avorinController = new PotVisitController(new CellMap(CellSettings)).AddTo(owner);
        cameraHandler = new PotCameraHandler(camera, visit: true).AddTo(owner);
        potLayouter = new PotLayouter(
            cameraHandler.ViewModeOrthographicSize, layoutMode: false, owner, camera.Node, AssetLoader, LayerHandler.SafeAreaSize,
            SoundHandler, Master.Item).AddTo(owner);
    }

    async Task BuildRoomAsync(Node room)
    {
        actionEffector = new PotActionEffector(PotLayouter.LayerName, await Service.EventSkin.GetCurrentEffect(), SoundHandler).AddTo(room);
        await actionEffector.LoadAssetAsync();

        using var hurry = AssetLoader.Hurry();
        await Task.WhenAll(
            CreateAvatarsAsync(room), potLayouter.CreateAsync(home.PotItems),
            avorinController.CreateObjectAsync(room, home.PotItems, AssetLoader.PotItem, SoundHandler));
        currentTree = potLayouter.Find(ItemType.Tree) as TreeObject;
        currentTree?.UpdateStatus(home.TreeInfo, Owner);
        potLayouter.StartMusic(Service.EventSkin.GetCurrentBgmPath(SceneType.PotVisit));
    }

    async Task CreateAvatarsAsync(Node room)
    {
        PotAvorin.CreateParametor[] avatars =
        [
            .. PotAvorin.CreateParametor.OwnPair(UserModel, PotDefine.VisitPotMyStartPosition, PotDefine.VisitPotDirection),
            Host(0, home.Coord.Coordinate1), Host(1, home.Coord.Coordinate2),
        ];
        await avorinController.CreateAvorinsAsync(room, avatars, IsStallOpen);
        var clips = avorinController.GetAnimationPaths(PreLoadAnimations);
        await AssetLoader.Animation.PreloadAsync(clips);
    }

    PotAvorin.CreateParametor Host(int index, Coordinate outfit)
    {
        if (outfit.PerfumeId == "") outfit.PerfumeId = DefaultHostPerfume;
        var slot = PotDefine.VisitPotMyStartPosition.Length + index;
        return new(
            home.UserInfo.AvorinInfos[index].Name, outfit, PotDefine.VisitPotPositions[slot], PotDefine.VisitPotDirection[slot],
            Self: false, LayerOffset: 1);
    }

    void FollowStreams(Node room)
    {
        UserModel.Account.Energy.Subscribe(_ => UpdateEnergyBalloon()).AddTo(room);
        model.CurrentTreeInfo.WhereNotNull().Subscribe(tree => currentTree?.UpdateUIStatus(tree, Owner)).AddTo(room);
        cameraHandler.ScaleObservable.Subscribe(ZoomScaleUpdate).AddTo(room);
        cameraHandler.IsViewMode.Subscribe(potLayouter.SetViewMode).AddTo(room);

        // The flag is false during the load and turns true with the arrival; all later values belong to tree actions.
        avorinController.Operable.Subscribe(ShowIcons).AddTo(room);
        avorinController.Operable.Subscribe(SetHideButtonEnable).AddTo(room);
        avorinController.Operable.Skip(2).Subscribe(SetHeaderFooterOverheadEnable).AddTo(room);
    }

    void StartHostsAtPlay()
    {
        if (potLayouter.GetTimelineObjects().ToList() is not [_, ..] toys) return;

        avorinController.SetActiveOverhead(false);
        avorinController.PlayOtherToy(toys[Dice.Next(0, toys.Count)], ActiveOverheadIfAvailable);
    }

    async Task HideNamesAsync()
    {
        await Wait.Seconds(NameTime, Left);
        avorinController.SetNameActive(false);
    }
}
