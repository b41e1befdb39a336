namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

/// <summary>
/// Moves the two guests, their two hosts and the hosts' pets. The four don't stroll: they rest and do something together by turns.
/// </summary>
public sealed partial class PotVisitController(ICellMap map) : AbstractPotController, IPotController
{
    /// <summary>The guests have the slots before this one, the hosts the others.</summary>
    const int FirstHost = 2;

    const int BackItemOffset = -50;

    readonly Property<bool> operable = new(false);
    TimelineObjectAnimation? timelineAnimation;
    bool playWait, lastSit;

    public ReadOnlyReactiveProperty<bool> Operable => operable;
    public bool IsTimelineAnimationPlaying => timelineAnimation != null;

    public Avorin[] GetPhysiologyList() => Array.ConvertAll(avorins, avorin => avorin.Entity);

    /// <param name="createParams">Two with the self flag, and two without.</param>
    public async Task CreateAvorinsAsync(
        Node parent, IReadOnlyList<PotAvorin.CreateParametor> createParams, bool isEnableFleaMarketOverhead)
    {
        // The guests stand there without their names.
        PotAvorin.CreateParametor[] slots =
            [.. createParams.OrderBy(one => !one.Self).Select(one => one.Self ? one with { Name = "" } : one)];
        var overheadTemplate = await PotAvorin.LoadOverheadTemplateAsync();

        // The guests come along from room to room, so their items stay cached.
        var pairs = await Task.WhenAll(
            PotAvorin.MultiCreateSelfAsync(slots[..FirstHost], parent), PotAvorin.MultiCreateAsync(slots[FirstHost..], parent));
        Settle([.. pairs[0], .. pairs[1]], slots, BackItemOffset, overheadTemplate);
        if (isEnableFleaMarketOverhead) ShowFleaMarketOverhead();
    }

    public void Initialize()
    {
        operable.Value = false;
        agents = Array.ConvertAll(avorins, avorin => new PotAvorinAgent(avorin));
    }

    /// <summary>The guests run to these cells and greet. Hosts who are at play go on with it.</summary>
    public void Start(IReadOnlyList<Vector2Int> end)
    {
        for (var slot = 0; slot < FirstHost; slot++)
            agents[slot].Orderd(OrderReason.Visit, new MoveOrder(map.FindPath(agents[slot].CellPosition, end[slot]), AnimationType.Run));

        duoOrderQueue.Enqueue(new DuoAnimationOrder(AnimationType.WaveHand, IsTimelineAnimationPlaying ? FirstHost : agents.Length));
        if (IsTimelineAnimationPlaying) duoOrderQueue.Enqueue(new DuoAnimationOrder(AnimationType.Rejoice, FirstHost));
        operable.Value = true;
    }

    /// <summary>Once a frame: gives whoever has nothing to do something to do.</summary>
    public void Update()
    {
        if (agents.Length == 0) return;

        foreach (var pet in objectAgents) map.Roam(pet);
        if (!AllIdle()) return;

        if (duoOrderQueue.TryDequeue(out var order)) HandOut(order);
        else if (operable.Value && !IsTimelineAnimationPlaying && ChooseOrder() is { } next) duoOrderQueue.Enqueue(next);
    }

    public void PlayAction(TreeAction treeAction, Action? onFinish)
    {
        var animation = new TreeAnimation(GetPhysiologyList());
        if (treeAction == TreeAction.Water) animation.PlayWatering(onFinish);
        else if (treeAction == TreeAction.Harvest) animation.PlayHarvest(onFinish);
        else onFinish?.Invoke();
    }

    /// <summary>The hosts are found playing with a piece of their furniture.</summary>
    public void PlayOtherToy(IPotObject potObject, Action? onFinish)
    {
        timelineAnimation = new(GetPhysiologyList()[FirstHost..]);
        timelineAnimation.PlayForce(potObject, () =>
        {
            timelineAnimation = null;
            onFinish?.Invoke();
        });
    }

    /// <summary>Locks the room until <see cref="RestartAction"/>, and ends when all four stand ready.</summary>
    public async Task StopActionAsync(Action? onStopTimelineObjectFinish)
    {
        operable.Value = false;
        duoOrderQueue.Clear();
        await StopTimelineObject(onStopTimelineObjectFinish).WaitAsync(ended.Token);
        foreach (var (slot, agent) in agents.Index())
        {
            agent.Cancel();
            agent.Entity.SetDirection(PotDefine.VisitPotDirection[slot]);
        }
        await Wait.Until(AllIdle, ended.Token);
    }

    public async Task StopTimelineObject(Action? onFinish)
    {
        if (timelineAnimation != null) await timelineAnimation.StopAsync(force: true);
        timelineAnimation = null;
        onFinish?.Invoke();
    }

    public void RestartAction()
    {
        if (agents.Length == 0) return;

        operable.Value = true;
        foreach (var agent in agents) agent.Cancel();
    }

    void IPotController.StartAgent() { }

    void IPotController.StopAgent() { }

    protected override void OnDispose() => operable.OnCompleted();

    /// <summary>Null if the four have no animation in common.</summary>
    IDuoOrder? ChooseOrder()
    {
        if (Dice.Next(0, 10) == 0 && agents[0].CurrentOrder != OrderType.DuoSit) return new DuoSitOrder(Dice.Next(4, 9));

        playWait = !playWait;
        if (playWait) return new DuoWaitOrder();

        var roll = Dice.Next(0, 100);
        lastSit = !lastSit && roll % 10 == 0;
        if (lastSit) return new DuoSitOrder((float)Dice.Value * 5);

        var personalities = Array.ConvertAll(agents, agent => agent.Entity.Personality);
        var roles = roll >= 50
            ? AnimationTypeDefine.GetVisitCoordAnimations(personalities)
            : AnimationTypeDefine.GetVisitTalkAnimations(personalities);
        return roles == null ? null : new DuoAnimationOrder(roles);
    }
}
