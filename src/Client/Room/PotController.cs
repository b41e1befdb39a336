namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Settings;
using static Varnel.Ostrel.Avatar.AvorinDef;

/// <summary>
/// Brings a room with two avatars to life: decides what they and the pets do next, follows the player's taps, and gathers the avatars
/// for scripted scenes. Whoever gathers them for another reason than <see cref="OrderReason.Operate"/> must call
/// <see cref="StartAgent()"/> afterwards, or the room stays locked.
/// </summary>
public sealed partial class PotController(ICellMap map, IUserCareModel? userCareModel, IUserNoticeModel? userNoticeModel)
    : AbstractPotController, IPotController
{
    const int BackItemOffset = -3;

    /// <summary>For how many frames a prop is looked for after its animation has started.</summary>
    const int PropTries = 10;

    readonly Signal<CareType> careStatus = new();
    readonly Property<OrderReason> operable = new(OrderReason.System);
    CareType latestCare = CareType.CareNone;
    bool isStop = true;

    public ReadOnlyReactiveProperty<OrderReason> Operable => operable;

    /// <summary>Reports a need when the avatars begin to show it.</summary>
    public Observable<CareType> CareStatusObservable => careStatus;

    public CareType CareStatus => userCareModel?.CurrentStatus ?? CareType.CareNone;
    public int LastToiletIndex => userCareModel?.LastToiletIndex ?? 0;

    bool IsOperable => operable.Value.IsOpeable();

    /// <summary>The avatars from left to right.</summary>
    public Avorin[] GetPhysiologyList() => [.. avorins.Select(avorin => avorin.Entity).OrderBy(avorin => avorin.Node.WorldPosition.X)];

    public async Task CreateAvorinsAsync(Node parent, IReadOnlyList<PotAvorin.CreateParametor> createParams)
    {
        await AvorinCreator.PreloadDecorationItemAsync();
        var overheadTemplate = await PotAvorin.LoadOverheadTemplateAsync();
        Settle(await PotAvorin.MultiCreateSelfAsync(createParams, parent), createParams, BackItemOffset, overheadTemplate);
        agents = Array.ConvertAll(avorins, avorin => new PotAvorinAgent(avorin));
        operable.Subscribe(SetActiveBaloon);
    }

    public void StartAgent() => StartAgent(initial: false);

    /// <param name="initial">The avatars greet the player, or show their need.</param>
    public void StartAgent(bool initial)
    {
        isStop = false;
        operable.Value = OrderReason.Operate;
        foreach (var pet in objectAgents) pet.Entity.Active = true;
        if (!initial) return;

        var content = CareStatus == CareType.CareNone;
        foreach (var agent in agents) agent.Orderd(content ? new AnimationOrder(AnimationType.WaveHand) : new WaitOrder());
        if (!content) careStatus.Raise(CareStatus);
    }

    /// <summary>Also hides the pets.</summary>
    public void StopAgent()
    {
        isStop = true;
        foreach (var agent in agents) agent.Cancel();
        foreach (var pet in objectAgents)
        {
            pet.Cancel();
            pet.Entity.Active = false;
        }
    }

    /// <summary>The avatars stand and yawn until they are put to bed.</summary>
    public void StartTutorialAgent()
    {
        SetNameActive(false);
        foreach (var agent in agents)
        {
            agent.UpdateCareStatus(CareType.CareSleep, mainTarget: true);
            agent.Orderd(new EmptyOrder());
            agent.Entity.Animation.Play(AnimationType.BedIdle, ActionComponent.BlendTime, loop: true);
        }
        SetOverheadType(PelorinOverheadType.CareSleep);
    }

    public void FinishTutorialAgent() => SetActiveBaloon(OrderReason.System);

    public void AvorinTapped(PotAvorin avorin)
    {
        if (!IsOperable) return;

        duoOrderQueue.Clear();
        foreach (var pet in objectAgents)
            if (pet.CurrentOrder == OrderType.Empty) pet.IdleActionOrder();
        foreach (var agent in agents)
        {
            if (agent.Entity == avorin.Entity) agent.Orderd(new AnimationOrder(OrderType.PersonalityAnimation));
            else if (agent.CurrentOrder == OrderType.DuoAnimation) agent.Orderd(new AnimationOrder(AnimationType.Turn));
        }
    }

    /// <summary>Calls both avatars to a cell, where they mostly wave or do something together.</summary>
    public void FieldTapped(Vector2Int cell)
    {
        if (!IsOperable) return;

        duoOrderQueue.Clear();
        SendTo(OrderReason.Operate, CareStatus, startReaction: true, map.GetTargetAdjacentCells(cell, avorins));
        var roll = Dice.Next(0, 100);
        if (CareStatus != CareType.CareNone && roll % 2 == 0) duoOrderQueue.Enqueue(new DuoWaitOrder());
        else if (roll < 60) duoOrderQueue.Enqueue(new DuoAnimationOrder(AnimationType.WaveHand));
        else if (roll < 90) RandomCoordinateAnimationOrder();
    }

    /// <summary>Gathers the avatars left and right of a cell.</summary>
    public Task GatherMoveAsync(OrderReason reason, bool startReaction, Vector2Int targetCell, CareType? careType = null) =>
        GatherMoveAsync(reason, startReaction, map.GetTargetAdjacentCells(targetCell, avorins), careType);

    /// <summary>
    /// Sends the avatars to two cells, where they face each other. For any reason but <see cref="OrderReason.Operate"/>
    /// it locks the room, and ends when both have arrived.
    /// </summary>
    /// <param name="careType">What they gather for, if it isn't their present need.</param>
    public async Task GatherMoveAsync(OrderReason reason, bool startReaction, IReadOnlyList<Vector2Int> targets, CareType? careType = null)
    {
        operable.Value = reason;
        SendTo(reason, careType ?? CareStatus, startReaction, targets);
        if (IsOperable) return;

        duoOrderQueue.Clear();
        await Wait.Until(AllIdle, ended.Token);
    }

    public void PlayAnimation(AnimationType animation, Action? onFinish = null)
    {
        if (animation == AnimationType.None) onFinish?.Invoke();
        else PlayAnimation(animation, animation, onFinish);
    }

    /// <param name="onFinish">Runs when the first avatar has finished.</param>
    public void PlayAnimation(AnimationType first, AnimationType second, Action? onFinish = null)
    {
        duoOrderQueue.Clear();
        agents[1].Orderd(new AnimationOrder(second));
        agents[0].Orderd(new AnimationOrder(first), onFinish);
    }

    /// <summary>Gives the fruit that the second avatar is about to hold another picture.</summary>
    public void ChangeFruitIcon(string key, Sprite? fruit)
    {
        if (fruit is not null) ChangeFruitIconAsync(key, fruit).Forget(ended.Token);
    }

    /// <summary>The avatars begin to show a need as soon as no scripted scene holds them.</summary>
    public void UpdateCareStatus(CareType care) => UpdateCareStatusAsync(care).Forget(ended.Token);

    protected override void OnDispose() => operable.OnCompleted();

    void SendTo(OrderReason reason, CareType care, bool startReaction, IReadOnlyList<Vector2Int> targets)
    {
        // Strolling avatars don't cross; at the toilet and the bath they take turns to lead.
        var swap = reason switch
        {
            OrderReason.Operate => LeftAgent != agents[0],
            OrderReason.Care => care is not (CareType.CareSleep or CareType.CareFureai) && LastToiletIndex == 0,
            _ => false,
        };
        for (var place = 0; place < 2; place++)
        {
            var agent = agents[swap ? 1 - place : place];
            agent.Orderd(reason, new MoveOrder(map.FindPath(agent.CellPosition, targets[place]))
            {
                Type = OrderType.DuoMove,
                StartReaction = startReaction,
                FinishDirection = place == 0 ? Direction.RIGHT_DOWN : Direction.LEFT_DOWN,
            });
        }
    }

    async Task ChangeFruitIconAsync(string key, Sprite fruit)
    {
        for (var tries = 0; tries < PropTries; tries++)
        {
            if (avorins[1].Entity.Animation.FindRuntimeObject(key)?.Find("root/fruit/m_fruit")?.Get<WorldSprite>() is { } picture)
            {
                picture.Sprite = fruit;
                return;
            }
            await Wait.Frames(1, ended.Token);
        }
    }

    async Task UpdateCareStatusAsync(CareType care)
    {
        latestCare = care;
        if (care == CareType.CareNone)
        {
            foreach (var agent in agents) agent.UpdateCareStatus(care, mainTarget: true);
            return;
        }

        duoOrderQueue.Clear();
        await Wait.Until(() => IsOperable, ended.Token);
        if (care != latestCare) return;  // it was met while the room was locked

        foreach (var (index, agent) in agents.Index())
        {
            var assists = care == CareType.CareToilet && index == LastToiletIndex;
            agent.UpdateCareStatus(care, mainTarget: !assists);
            agent.Orderd(new WaitOrder(assists ? FacingPartner(agent) : Direction.MAX));
        }
        UpdateOverHeads(care);
        careStatus.Raise(care);
    }
}
