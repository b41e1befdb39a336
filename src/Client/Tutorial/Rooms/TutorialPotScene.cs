/*
 * Builds the own room for the tutorial and runs one of two guides in it. Load fetches the flags,
 * then the model and its tree, and only then enters and fills the room; Open greets the player and
 * starts the guide that fits the step. The guide switches isTapActive through its module, and
 * while that is set, OnScreenTapped passes the object hit to currentProcess. When the guide
 * finishes, its callback leads on to a visit or to the next scene, and Unload clears the shared
 * state.
 */
namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Visit;
using static Varnel.Ostrel.Proto.AnimationType;
using TutorialClient = Varnel.Ostrel.Proto.Tutorial.Tutorial.TutorialClient;

/// <summary>The own room during the first tutorial: without hub, needs or notices, and with taps only where a guide asks for one.</summary>
public sealed class TutorialPotScene : AbstractRoomScene
{
    const int FirstVisitPhase = 1;
    const float ViewHeight = 1.5f, ZoomTime = 1;
    const double ViewTime = 1, GuideDelay = 0.5;

    static readonly AnimationType[] PreLoadAnimations = [Idle, Walk, Run, BathIdle, BedPlay];

    PotSceneModel model = null!;
    PotController potController = null!;
    VisitHandler visitHandler = null!;
    IProcess? currentProcess;
    bool isTapActive;

    TutorialStep Step => UserModel.Tutorial.Step;

    protected override async Task Load((string Key, object Value)[] args)
    {
        await ReloadAsync(reloadAsset: false);
        SoundHandler.PlayBgm(BgmType.MyPot.ToName());

        // The tree is asked for by the step, so the flags come first.
        var knowsStep = await UserModel.Tutorial.LoadFlagAsync().SucceedsAsync();
        model = new(Network, Master, UserModel, LocalData, TemporaryData, ActionFrom.Tutorial);
        // Compares by the order of the enum's values: a step before PotPreset or after
        // SecondWatering has no guide here and goes to the tutorial's scene. This happens before
        // EnterRoom, so no room has been built by then.
        if (knowsStep && Step is < TutorialStep.PotPreset or > TutorialStep.SecondWatering)
        {
            SceneHandler.LoadScene(SceneType.Tutorial);
            return;
        }

        // Without the flags the step can't be relied on, so the model isn't loaded. A model that
        // holds no tree ends in GiveUp below, whatever the reason.
        if (knowsStep) await model.LoadAsync(fureaiItemIds: null);
        if (model.CurrentTreeInfo.CurrentValue is not { } tree)
        {
            TutorialScene.GiveUp(Provider);
            return;
        }

        var room = EnterRoom(visit: false);
        await BuildRoomAsync(room, tree);
        visitHandler = new VisitHandler(AppHandlers).AddTo(room);
        await OpenHeaderAsync();
        potLayouter.DisplayAllItems(skipStart: false);
        (await OpenAsync<GestureLayer>()).OnScreenTapped.Where(_ => isTapActive).Subscribe(OnScreenTapped).AddTo(room);
        UserModel.Tutorial.SetupRemainQuenletMasterList(QuestDefine.CURRENT_TUTORIAL_MISSION_GROUP, status: 1);
        // PotPreset keeps the wide view until GreetAsync moves the camera in. The other steps get
        // no greeting and so start close, with a duration of 0.
        if (Step == TutorialStep.PotPreset) cameraHandler.SetViewMode(ViewHeight);
        else ComeClose(duration: 0);
    }

    protected override void Open()
    {
        // Load can return early and leave potController and visitHandler unset; the greeting is
        // skipped if the scene has already been left.
        if (!Left.IsCancellationRequested) GreetAsync().Forget(Left);
    }

    protected override async Task Unload()
    {
        // The process and the tap switch are reset before the first await, so a tap during the
        // clearing finds no guide to go to.
        LeaveRoom();
        currentProcess = null;
        isTapActive = false;
        LayerHandler.ForceRemoveLayer(LayerType.Front, SubLayerType.TutorialMessage);
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle);
        await base.Unload();
    }

    async Task BuildRoomAsync(Node room, TreeInfo tree)
    {
        await LoadEffectsAsync(await Service.EventSkin.LoadDefaultWataringEffectAsync());
        potController = new PotController(new CellMap(CellSettings), userCareModel: null, userNoticeModel: null).AddTo(room);
        var pair = PotAvorin.CreateParametor.OwnPair(UserModel, PotDefine.MyPotPosition, PotDefine.MyPotDirection);
        // The avatars are created before their animation paths are asked for, and the clips are
        // preloaded before GreetAsync plays one.
        await potController.CreateAvorinsAsync(room, pair);
        var clips = potController.GetAnimationPaths(PreLoadAnimations);
        await AssetLoader.Animation.PreloadAsync(clips);

        await potLayouter.CreateSelfAsync(UserModel.Pot.GetLayouts());
        FindTree(tree);
        FollowRoom(potController, model.CurrentTreeInfo);
    }

    /// <summary>A new room is first seen whole.</summary>
    async Task GreetAsync()
    {
        if (Step == TutorialStep.PotPreset)
        {
            potController.PlayAnimation(Rejoice);
            await Wait.Seconds(ViewTime, Left);
            ComeClose(ZoomTime);
            await Wait.Seconds(GuideDelay, Left);
        }
        StartTutorial();
    }

    void ComeClose(float duration) =>
        cameraHandler.MoveCamera(new(0, PotScene.ArrivalHeight, 0), PotScene.ArrivalSize, duration, Ease.OutCubic);

    void StartTutorial()
    {
        var tutorial = UserModel.Tutorial;
        var module = new ProcessModule(model, cameraHandler, potController, currentTree!, actionEffector, globalHeader);
        // Hooked up before Run, so that the guide's first request for a tap already reaches
        // isTapActive.
        module.EnableTap += active => isTapActive = active;
        // This split must agree with the step check at the top of each process. A process given a
        // step it doesn't take returns without onFinish, and the scene would lead nowhere.
        if (Step < TutorialStep.VisitWatering) Run(new ProcessFirst(LayerHandler, tutorial, module), () => GotoVisitAsync().Forget(Left));
        else Run(new ProcessSecond(LayerHandler, tutorial, AssetLoader, SoundHandler, UserModel.Care, module), GotoOwnRoom);

        void Run(AbstractRoomProcess process, Action onFinish)
        {
            currentProcess = process.AddTo(stay!);
            process.Start(Step, onFinish);
        }
    }

    /// <summary>A tap on an avatar counts as one on the bed.</summary>
    void OnScreenTapped(Vector2 point)
    {
        if (!Q7Button.TryTap()) return;

        // Avatars are tried first, so one standing before another object wins the tap. A miss
        // gives null, which the pattern below drops.
        var item = potController.TryGetHitAvorin(camera, point, out _) ? potLayouter.Find(ItemType.Bed)
            : potLayouter.TryGetHitFrontFixedObject(camera, point, out var hit) ? hit : null;
        if (item is PotObject selected) currentProcess?.SelectedObject(selected);
    }

    /// <summary>
    /// Either failure returns quietly and changes no scene. The visit menu opened by ProcessFirst
    /// is still there, and another tap on the random visit runs this again.
    /// </summary>
    async Task GotoVisitAsync()
    {
        // The visited room chooses its guide by the flag of the first watering.
        if (!await UserModel.Tutorial.LoadFlagAsync().SucceedsAsync().WaitAsync(Left)) return;

        var host = await Network.TryCallAsync(to => new TutorialClient(to).GetTutorialVisitorMycodeAsync(new() { Phase = FirstVisitPhase }))
            .WaitAsync(Left);
        if (host != null) visitHandler.MycodeVisit(host.Mycode, visitTime: 0, VisitType.Random);
    }

    /// <summary>If the last flags haven't arrived, the tutorial's scene fetches them and leads on.</summary>
    void GotoOwnRoom() => SceneHandler.LoadScene(UserModel.Tutorial.Completed ? SceneType.Pot : SceneType.Tutorial);
}
