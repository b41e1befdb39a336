/*
 * Builds another player's room from the reply passed by VisitHandler and lets the player's own
 * pair of avatars move about in it beside the host's pair. Load fills the shared fields in a fixed
 * order: home first, then host and content, which need it, then the model, and only then the room,
 * its screens and its streams. Open relies on all of that when it starts the controller, the name
 * timer and a guide found by Load. While the room is up, streams of energy, friendship and the
 * change of day keep the display and the tree current. Background work is tied to Left, so leaving
 * ends it.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

/// <summary>Another player's room, with the player's own avatars as guests. Only <see cref="VisitHandler"/> loads it.</summary>
public sealed partial class PotVisitScene : AbstractRoomScene
{
    /// <summary>The server's <see cref="VisitorHomeReply"/>; the id of the tree whose growers are being visited.</summary>
    public const string VisitArgument = "visitparam", TreeArgument = "treeId";

    const string DefaultHostPerfume = "1033-1-012-CP";
    const float ViewHeight = 1.5f;
    const double NameTime = 4;

    static readonly SceneLoadParam HomewardFade = new(duration: 0.6f, FadeType.In, FadeType.Out);

    static readonly AnimationType[] PreLoadAnimations =
        [AnimationType.Idle, AnimationType.Run, AnimationType.CareJump, AnimationType.CareLanding];

    /// <summary>
    /// None and TreeFriend have no entry, so such visits are tracked as VisitAnywhere alone.
    /// </summary>
    static readonly Dictionary<VisitType, UserEvent> VisitEvents = new()
    {
        [VisitType.Random] = UserEvent.VisitRandom,
        [VisitType.Return] = UserEvent.VisitReturn,
        [VisitType.Friend] = UserEvent.VisitFriend,
    };

    /// <summary>
    /// Load sets this and the next fields once it has a reply. The properties below read them
    /// without a null check, so they can be used only after that.
    /// </summary>
    VisitorHomeReply home = null!;
    ProfileData host = null!;
    CommonContentHandler content = null!;
    PotSceneModel model = null!;
    PotVisitController avorinController = null!;
    (Guide Guide, TutorialFlag? Seen)? arrivalGuide;

    string HostCode => home.UserInfo.Mycode;
    bool IsTutorial => !UserModel.Tutorial.Completed;
    bool IsOperable => avorinController.Operable.CurrentValue;
    /// <summary>
    /// During the tutorial the stall counts as closed, whatever status the host has set.
    /// </summary>
    bool IsStallOpen => home.FleaMarketStatus == FleaMarketStatus.FleaMarketOpen && !IsTutorial;
    bool IsFriend => host.FriendStatus.CurrentValue == FriendStatus.Friend;
    /// <summary>
    /// Worked out from the friendship on each read, so it changes during the visit if the
    /// friendship does.
    /// </summary>
    protected override TreeOwner Owner => IsFriend ? TreeOwner.Friend : TreeOwner.Other;

    protected override async Task Load((string Key, object Value)[] args)
    {
        // Without a reply there is no room to show. The way home starts here, and the fields stay
        // as they were.
        if (args.Last<VisitorHomeReply>(VisitArgument) is not { } reply)
        {
            ReturnPotScene();
            return;
        }

        home = reply;
        await ReloadAsync(reloadAsset: false);
        // The clothes of both host avatars and the furniture are requested together, before
        // anything in the room is created from them.
        var worn = home.Coord.Coordinate1.Wearing.ToIds().Concat(home.Coord.Coordinate2.Wearing.ToIds());
        await ItemAssetsDownloadRequest(worn.Concat(home.PotItems.Select(item => item.ItemId)));

        var room = EnterRoom(visit: true);
        host = new ProfileData(UserModel.Account, home);
        content = new CommonContentHandler(AppHandlers, AssetLoader, SoundHandler, host).AddTo(room);
        // The visit type comes from content, so content has to exist first. VisitHandler stores
        // the type just before it loads this scene.
        model = new(HostCode, home.TreeInfo, Network, Master, UserModel, LocalData, content.Visit.VisitType);
        avorinController = new PotVisitController(new CellMap(CellSettings)).AddTo(room);

        await BuildRoomAsync(room);
        await OpenScreensAsync(room, args.Last<string>(TreeArgument));
        FollowStreams(room);
        cameraHandler.SetViewMode(ViewHeight);
        UserEventTracker.TrackEvent(UserEvent.VisitAnywhere);
        if (VisitEvents.TryGetValue(content.Visit.VisitType, out var visitEvent)) UserEventTracker.TrackEvent(visitEvent);

        potLayouter.DisplayAllItems(skipStart: false);
        avorinController.Initialize();
        StartHostsAtPlay();
        // A guide is looked for only if the room has a current tree. It is kept in a field because
        // Load only prepares it and Open starts it.
        arrivalGuide = currentTree == null ? null : FindGuide();
        if (arrivalGuide == null) return;

        // With a guide waiting, the header and footer are disabled already here, so that they
        // cannot be used before it starts.
        header.EnableButton(false);
        footer.EnableButton(false);
    }

    protected override void Open()
    {
        // Nothing may start once the player has left. This comes first because the lines below use
        // the controller and stay without a null check.
        if (Left.IsCancellationRequested) return;

        avorinController.Start(PotDefine.VisitPotPositions);
        // Operable gives its current value on subscribing. Skip(1) drops it, so only later changes
        // reach the header and footer and the state set in Load for a guide is not overwritten at
        // once.
        avorinController.Operable.Skip(1).Subscribe(SetHeaderFooterOverheadEnable).AddTo(stay!);
        currentTree?.PeepIcon();
        potLayouter.ShowMusicTitle();
        HideNamesAsync().Forget(Left);
        // The pattern matches only if arrivalGuide is not null, so without a guide nothing is
        // started.
        if (arrivalGuide is var (guide, seen)) StartGuide(guide, seen);
    }

    protected override async Task Unload()
    {
        // The state of the visit is reset and the room left before the layers are cleared; the
        // base class unloads last.
        BackKeyIgnore = false;
        LeaveRoom();
        tutorialProcess = null;
        isTreeBusy = false;
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle);
        await base.Unload();
    }

    protected override void OnUpdate()
    {
        if (IsInRoom) avorinController.Update();
    }

    protected override void OnBack()
    {
        // IsInRoom is tested before IsOperable, which reads the controller and would fail if there
        // were none. During the tutorial the back key does nothing.
        if (!IsTutorial && IsInRoom && IsOperable) ReturnPotScene();
    }

    void ReturnPotScene() => SceneHandler.LoadScene(IsTutorial ? SceneType.TutorialPot : SceneType.Pot, HomewardFade);

    async Task BuildRoomAsync(Node room)
    {
        await LoadEffectsAsync(await Service.EventSkin.GetCurrentEffect());
        // Avatars, furniture and the controller's objects are created side by side. The tree is
        // looked up and the music started only when all three are done; if one fails, neither
        // happens.
        await Task.WhenAll(
            CreateAvatarsAsync(room), potLayouter.CreateAsync(home.PotItems),
            avorinController.CreateObjectAsync(room, home.PotItems, AssetLoader.PotItem, SoundHandler));
        FindTree(home.TreeInfo);
        potLayouter.StartMusic(Service.EventSkin.GetCurrentBgmPath(SceneType.PotVisit));
    }

    async Task CreateAvatarsAsync(Node room)
    {
        PotAvorin.CreateParametor[] avatars =
        [
            .. PotAvorin.CreateParametor.OwnPair(UserModel, PotDefine.VisitPotMyStartPosition, PotDefine.VisitPotDirection),
            Host(0, home.Coord.Coordinate1), Host(1, home.Coord.Coordinate2),
        ];
        // The controller is asked for its animation paths only after the avatars exist, and the
        // clips are loaded before the room counts as built.
        await avorinController.CreateAvorinsAsync(room, avatars, IsStallOpen);
        var clips = avorinController.GetAnimationPaths(PreLoadAnimations);
        await AssetLoader.Animation.PreloadAsync(clips);
    }

    PotAvorin.CreateParametor Host(int index, Coordinate outfit)
    {
        if (outfit.PerfumeId == "") outfit.PerfumeId = DefaultHostPerfume;
        // The hosts take the slots after the player's own. With two own start positions, host 0
        // gets slot 2 and host 1 slot 3, so both VisitPot arrays must reach that far.
        var slot = PotDefine.VisitPotMyStartPosition.Length + index;
        return new(
            home.UserInfo.AvorinInfos[index].Name, outfit, PotDefine.VisitPotPositions[slot], PotDefine.VisitPotDirection[slot],
            Self: false, LayerOffset: 1);
    }

    void FollowStreams(Node room)
    {
        UserModel.Account.Energy.AsUnitObservable().Merge(UserModel.Account.HasActiveSubscription.AsUnitObservable())
            .Subscribe(_ => UpdateEnergyBalloon()).AddTo(room);

        // Whether the player may harvest also depends on the friendship, which may begin or end on the host's profile.
        FollowRoom(avorinController, model.CurrentTreeInfo.CombineLatest(host.FriendStatus, (tree, _) => tree));

        // Unlike the subscription in Open, this one and the next take the current value as well,
        // so icons and hide button match it from the start.
        avorinController.Operable.Subscribe(ShowIcons).AddTo(room);
        avorinController.Operable.Subscribe(SetHideButtonEnable).AddTo(room);

        TimeUtility.GetNewDayObservable().Subscribe(_ => BeginDay()).AddTo(room);
        // Skip(1) leaves out the status at arrival. Visiting someone who is already a friend
        // reloads nothing; becoming friends during the visit does.
        var becameFriend = host.FriendStatus.Skip(1).Where(status => status == FriendStatus.Friend).AsUnitObservable();
        // The new day is followed twice: BeginDay acts at once, while the tree has to wait in
        // RenewTreeAsync until it can be replaced.
        TimeUtility.GetNewDayObservable().Merge(FruitEnds(model.CurrentTreeInfo)).Merge(becameFriend)
            .Subscribe(_ => RenewTreeAsync().Forget(Left)).AddTo(room);
    }

    /// <summary>The host can be liked and cheered again, and a pass refill the energy.</summary>
    void BeginDay()
    {
        header.SetLikeState(false);
        UpdateEnergyBalloon();
    }

    async Task RenewTreeAsync()
    {
        // A reload must not cut into an action or a tutorial. The tree is read after the wait,
        // since it may have changed or gone meanwhile.
        await Wait.Until(() => IsIdle && tutorialProcess == null, Left);
        if (currentTree != null) await ReloadTreeAsync(currentTree);
    }

    void StartHostsAtPlay()
    {
        // The pattern needs at least one toy. In a room without any, the hosts are left as they
        // are.
        if (potLayouter.GetTimelineObjects().ToList() is not [_, ..] toys) return;

        // The overhead displays are hidden before play starts and come back through the callback
        // given to PlayOtherToy.
        avorinController.SetActiveOverhead(false);
        avorinController.PlayOtherToy(toys[Dice.Next(0, toys.Count)], ActiveOverheadIfAvailable);
    }

    async Task HideNamesAsync()
    {
        // Leaving within these four seconds cancels the wait, so the names of a room already left
        // are not touched.
        await Wait.Seconds(NameTime, Left);
        avorinController.SetNameActive(false);
    }
}
