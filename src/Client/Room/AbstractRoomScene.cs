namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Proto;

/// <summary>
/// A room that the player is in, be it the own one or another's: furniture, tree, camera, effects and header. The scene itself adds
/// those who live there.
/// </summary>
public abstract class AbstractRoomScene : AbstractScene, ITrailTargetHolder
{
    protected const float TreeFocusHeight = 4;

    const double PeepTime = 4, RestartDelay = 0.5;
    const float TiredIconPause = 1.5f;

    [FromTemplate] protected Camera camera = null!;

    protected PotCameraHandler cameraHandler = null!;
    protected PotLayouter potLayouter = null!;
    protected PotActionEffector actionEffector = null!;
    protected GlobalHeader globalHeader = null!;

    /// <summary>Null if the item couldn't be loaded.</summary>
    protected TreeObject? currentTree;

    protected bool IsInRoom => stay.Live() != null;

    /// <summary>Whose tree it is. A host may become a friend during the visit.</summary>
    protected virtual TreeOwner Owner => TreeOwner.Myself;

    public Vector2 GetTargetPosition(Canvas canvas, TrailTag tag)
    {
        if (LayerHandler.Find<MainMenuLayer>() != null) return new(Screen.Width / 2, Screen.Height / 2);
        return tag == TrailTag.Tree && currentTree.Live() is { } tree ? camera.ToScreen(tree.GetIconPosition()) : Vector2.Zero;
    }

    /// <summary>Begins a stay in an empty room.</summary>
    protected Node EnterRoom(bool visit)
    {
        stay = new Node("stay", Node);
        cameraHandler = new PotCameraHandler(camera, visit).AddTo(stay);
        potLayouter = new PotLayouter(
            cameraHandler.ViewModeOrthographicSize, layoutMode: false, stay, camera.Node, AssetLoader, LayerHandler.SafeAreaSize,
            SoundHandler, Master.Item).AddTo(stay);
        return stay;
    }

    protected void LeaveRoom()
    {
        if (IsInRoom) cameraHandler.Stop();
        stay?.Destroy();
        Service.Header.CloseHeader(force: true);
    }

    protected async Task LoadEffectsAsync(Node wateringEffect)
    {
        actionEffector = new PotActionEffector(PotLayouter.LayerName, wateringEffect, SoundHandler).AddTo(stay!);
        await actionEffector.LoadAssetAsync();
    }

    /// <summary>Takes the tree from the furniture. Without any news of it, it stays bare.</summary>
    protected void FindTree(TreeInfo? info)
    {
        currentTree = potLayouter.Find(ItemType.Tree) as TreeObject;
        if (info != null) currentTree?.UpdateStatus(info, Owner);
    }

    /// <summary>Keeps frame, names and balloons in step with the camera, and the tree's balloon with the tree.</summary>
    protected void FollowRoom(AbstractPotController avatars, Observable<TreeInfo?> tree)
    {
        tree.WhereNotNull().Subscribe(info => currentTree?.UpdateUIStatus(info, Owner)).AddTo(stay!);
        cameraHandler.IsViewMode.Subscribe(potLayouter.SetViewMode).AddTo(stay!);
        cameraHandler.ScaleObservable.Subscribe(scale =>
        {
            avatars.OnZoom(scale);
            currentTree?.OnZoom(scale);
        }).AddTo(stay!);
    }

    /// <summary>Raises when the time to harvest the tree's fruit is over.</summary>
    protected static Observable<Unit> FruitEnds(Observable<TreeInfo?> tree) =>
        tree.Select(info => info?.FruitsInfo?.ExpireTime ?? 0).DistinctUntilChanged()
            .Select(end => end == 0 ? Observable.Never<Unit>() : TimeUtility.GetReachedObservable(end))
            .Switch();

    protected async Task OpenHeaderAsync() =>
        globalHeader = await Service.Header.GetRoomHeaderAsync(this, isTutorial: !UserModel.Tutorial.Completed);

    protected void PeepHeader() => globalHeader.PeepHeader(PeepTime);

    /// <summary>Clears the view: of the header, and of the balloons of tree and music.</summary>
    protected void HideHeaderAndIcons(bool hide)
    {
        globalHeader.SetToggleActive(!hide);
        if (hide) globalHeader.ShowHeader(show: false, animated: true);
        else PeepHeader();

        potLayouter.HideIcons(hide);
    }

    protected void FocusOn(IPotObject item, float above) => cameraHandler.FocusCameraTo(item.Node.Position + Vector3.UnitY * above);

    /// <summary>Answers a tap on a tree for which the energy isn't enough.</summary>
    protected void ShowTired(TreeObject tree)
    {
        tree.PauseIcon(TiredIconPause, showTap: true);
        Service.Tutorial.OpenHowto(TutorialFlag.Tired);
        Service.Header.AddToastAndHeader(ToastType.EnergyOut, "少し疲れてきちゃったみたい");
    }

    /// <summary>
    /// Lets the gains fly into the header, and presents the rest. Ends when the avatars are free again, be it below what is presented.
    /// </summary>
    /// <param name="delay">Before the first presentation.</param>
    /// <param name="onSeen">Runs when the player has seen everything.</param>
    protected async Task PresentTreeRewardAsync(
        IPotObject tapped, TreeRewardData reward, IDisposable gains, double delay, bool showAttention, Action onSeen)
    {
        if (reward.Reward.EventTickets.Count > 0) actionEffector.ShowBonusEffect(tapped);
        reward.PrepareEventTabs(globalHeader, this, Master.Item);
        gains.Dispose();
        PeepHeader();
        await Wait.Seconds(delay, Left);
        PresentAsync().Forget(Left);
        reward.RunEventTabs(globalHeader);
        await Wait.Seconds(RestartDelay, Left);

        async Task PresentAsync()
        {
            await reward.PresentAsync(Service.ItemGetAnimation, showAttention, Left);
            onSeen();
        }
    }

    /// <summary>Offers the subscription's refill of the energy. True if the balloon that asks for it may have to go.</summary>
    protected async Task<bool> OfferEnergyAsync(PotSceneModel model)
    {
        if (LayerHandler.Find<PotRecoveryEnergyConfirmPopup>() != null) return false;

        var status = model.GetRecoveryEnergyStatus();
        var popup = await OpenAsync<PotRecoveryEnergyConfirmPopup>();
        if (await popup.AskAsync(status)) await UserModel.Care.TryRecoveryEnergyBySubscription().WaitAsync(Left);
        else if (status == PotRecoveryEnergyStatus.Default) LocalData.SetBool(LocalSaveKey.ViewSubscriptionRecoveryEnergyIcon, false);
        else return false;

        return true;
    }
}
