/*
 * Turns orders into running actions for one avatar and decides what it feels like doing. An order
 * goes from Orderd through Interrupt, which calls Begin once the running action is over; Begin
 * builds the new action and then lets UpdateWishes shift the two wishes by the order's type.
 * CheckMove and CheckCoordinate roll against those wishes, while RandomActionOrder picks a pastime
 * and sends it through Orderd again. The need set by UpdateCareStatus changes the resting
 * animations, the gait and, through the gait, the speed.
 */
namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>
/// Carries out an avatar's orders and keeps its two wishes, each from 0 to 100: to walk somewhere, and to do something with its partner.
/// Both grow while it stays alone in one place.
/// </summary>
public sealed class PotAvorinAgent : PotAgent
{
    /// <summary>Seconds until the avatar is surprised by a call again.</summary>
    const double ReactionInterval = 10;

    /// <summary>From this many cells on it runs.</summary>
    const float RunDistance = 6;

    const float HurrySpeed = 2;

    readonly PotAvorin self;
    readonly int actionValue;
    int soloValue, moveValue;
    int personalityIndex;
    /// <summary>
    /// Negative infinity lets the very first call pass the interval check.
    /// </summary>
    double lastReactionTime = double.NegativeInfinity;
    CareType careType = CareType.CareNone;
    bool careMainTarget;
    /// <summary>
    /// Set by Begin only after the new action is built, so Move can still see that the avatar was
    /// sitting.
    /// </summary>
    OrderType lastOrderType;

    public PotAvorinAgent(PotAvorin self) : base(self)
    {
        this.self = self;
        Entity.Animation.Play(AnimationType.Idle, blendTime: 0, loop: true);
        actionValue = Personality.ActionValue;
        // Needs its start value before IncrementSoloValue, which adds actionValue to it as well:
        // 50 with an actionValue of 10 begins at 60.
        moveValue = Dice.Next(40, 60);
        IncrementSoloValue(Dice.Next(0, 50));
    }

    public Avorin Entity => self.Entity;
    public override AvorinDef.Direction Direction => Entity.GetDirection();

    PersonalityConfig Personality => Entity.Personality ?? throw new InvalidOperationException("The avatar has no personality");

    /// <summary>How it shows its need while it waits.</summary>
    AnimationType[] CareIdleAnimations => careType switch
    {
        CareType.CareToilet when careMainTarget => [AnimationType.ToiletIdleA, AnimationType.ToiletIdle2A],
        CareType.CareToilet => [AnimationType.ToiletIdleB, AnimationType.ToiletIdle2B],
        CareType.CareBath => [AnimationType.BathIdle, AnimationType.BathIdle2],
        CareType.CareSleep => [AnimationType.BedIdle, AnimationType.BedIdle2Start, AnimationType.BedIdle2Loop, AnimationType.BedIdle2End],
        CareType.CareFureai => [AnimationType.FureaiIdle],
        _ => [],
    };

    /// <summary>Whether it feels like a walk.</summary>
    public bool CheckMove() => moveValue >= 30 && GetRandomValue() < moveValue;

    /// <summary>Whether it feels like doing something with its partner.</summary>
    public bool CheckCoordinate() => soloValue >= 20 && GetRandomValue() < soloValue;

    public bool IsLastSit() => lastOrderType is OrderType.Sit or OrderType.DuoSit;

    public bool CanInteractWithObject() => CurrentOrder is OrderType.Empty or OrderType.RandomAnimation or OrderType.Move;

    /// <param name="mainTarget">The need is its own, not its partner's.</param>
    public void UpdateCareStatus(CareType status, bool mainTarget)
    {
        AvorinCreator.SetDecoration(Entity, AvorinDecorationType.Dust, attach: status == CareType.CareBath);
        careType = status;
        careMainTarget = mainTarget;
    }

    /// <summary>
    /// The reason is tested before the need, so an order that is NotOperate makes even a sleepy
    /// avatar run. Without a need that has its own gait, 5 cells are walked and 6 are run.
    /// </summary>
    public AnimationType GetMoveAnimation(OrderReason reason, float distance) => careType switch
    {
        _ when reason.NotOperate() => AnimationType.Run,
        CareType.CareToilet => careMainTarget ? AnimationType.ToiletWalk : AnimationType.Walk,
        CareType.CareBath => AnimationType.BathWalk,
        CareType.CareSleep => AnimationType.BedWalk,
        _ => distance < RunDistance ? AnimationType.Walk : AnimationType.Run,
    };

    /// <summary>
    /// Apart from the reason, the chosen animation decides, not the need: with a MoveSpeed of 2,
    /// Run gives 3, BathWalk 1.6 and Walk 2.
    /// </summary>
    public float GetMoveSpeed(OrderReason reason, AnimationType animation) => animation switch
    {
        _ when reason.NotOperate() => HurrySpeed,
        AnimationType.Run => Personality.MoveSpeed * 1.5f,
        AnimationType.ToiletWalk or AnimationType.BathWalk or AnimationType.BedWalk => Personality.MoveSpeed * 0.8f,
        _ => Personality.MoveSpeed,
    };

    /// <summary>Lets it choose how to pass the time.</summary>
    public void RandomActionOrder()
    {
        // One roll is held against growing limits. Without a need, with a SitRatio of 30 and a
        // PersonalityRatio of 40, 0 to 9 waits, 10 to 29 sits, 30 to 69 plays a personality action
        // and the rest a random one. Right after a sit, 10 to 29 falls through to the personality
        // action.
        var roll = GetRandomValue();
        if (roll < (CareIdleAnimations.Length > 0 ? 50 : 10)) Orderd(new WaitOrder(ForceNormal: !careMainTarget));
        else if (roll < Personality.SitRatio && !IsLastSit()) Orderd(new SitOrder(Dice.Next(3, 10)));
        else if (roll < Personality.SitRatio + Personality.PersonalityRatio)
            Orderd(new AnimationOrder(OrderType.PersonalityAnimation, Personality.GetPersonalityAction()));
        else Orderd(new AnimationOrder(OrderType.RandomAnimation));
    }

    public override void Orderd(IOrder order, Action? onFinish = null) => Orderd(OrderReason.Operate, order, onFinish);

    public void Orderd(OrderReason reason, IOrder order, Action? onFinish = null)
    {
        // A plain sit ordered during a sit only passes its duration on, so the avatar need not
        // stand up first; Begin doesn't run, and the wishes stay as they are.
        if (order is SitOrder { Type: OrderType.Sit } longer && CurrentAction is SitAction { Disposed: false } sitting)
            sitting.TimeExtension(longer.Duration);
        else Interrupt(() => Begin(reason, order, onFinish), rests: order is WaitOrder or EmptyOrder or InteractOrder);
    }

    protected override void PlayIdle() => Entity.Animation.Play(AnimationType.Idle, ActionComponent.BlendTime, loop: true);

    void Begin(OrderReason reason, IOrder order, Action? onFinish)
    {
        // If building the action leads to a nested Begin, CurrentAction no longer equals this, and
        // the outer order is dropped without touching lastOrderType or the wishes.
        var before = CurrentAction;
        // An order of another kind, such as InteractOrder, starts nothing: the ended action stays
        // in CurrentAction, and the avatar counts as having nothing to do.
        var action = order switch
        {
            EmptyOrder => new EmptyAction(),
            MoveOrder move => Move(reason, move),
            SitOrder sit => new SitAction(Entity, sit),
            AnimationOrder play => new AnimationAction(Entity, play.Type, AnimationsOf(play), play.Loop, onFinish),
            WaitOrder wait => Rest(wait, onFinish),
            _ => before,
        };

        // An action that ends at once may have given the next order already.
        if (CurrentAction != before) return;
        CurrentAction = action;
        lastOrderType = order.Type;
        UpdateWishes(order.Type);
    }

    MoveAction Move(OrderReason reason, MoveOrder order)
    {
        var gait = order.Animation == AnimationType.None ? GetMoveAnimation(reason, order.GetDistance(CellPosition)) : order.Animation;
        var reaction = order.StartReaction;
        if (reaction && reason.IsOpeable())
        {
            reaction = Time.Real - lastReactionTime >= ReactionInterval;
            // Restarts the interval even if this call gets no reaction: of the first calls at 0, 8
            // and 16 seconds, only the one at 0 can surprise it.
            lastReactionTime = Time.Real;
        }
        return new(self, order, gait, GetMoveSpeed(reason, gait), reaction && !IsLastSit());
    }

    IAgentAction Rest(WaitOrder order, Action? onFinish)
    {
        if (order.StartDirection != AvorinDef.Direction.MAX) Entity.SetDirection(order.StartDirection);
        return !order.ForceNormal && CareIdleAnimations is { Length: > 0 } need
            ? new AnimationAction(Entity, order.Type, need, loop: false, onFinish)
            : new WaitAction(onFinish, Gone);
    }

    AnimationType[] AnimationsOf(AnimationOrder order) => order switch
    {
        { Type: OrderType.PersonalityAnimation, Animations: [] } => [AnimationType.Turn, NextPersonalityAnimation()],
        { Type: OrderType.RandomAnimation, Animations: [] } => [Personality.GetSoloSimpleActoin()],
        _ => order.Animations,
    };

    AnimationType NextPersonalityAnimation()
    {
        personalityIndex = Personality.GetPersonalityAction(personalityIndex, out var animation);
        return animation;
    }

    void UpdateWishes(OrderType done)
    {
        switch (done)
        {
            case OrderType.Move or OrderType.DuoMove:
                // Takes off three tenths, rounded toward zero: 50 drops by 15 to 35, while 3 stays
                // 3.
                IncrementMoveValue(-moveValue * 3 / 10);
                break;
            case OrderType.Wait or OrderType.DuoWait:
                IncrementMoveValue(actionValue);
                break;
            case OrderType.DuoSit or OrderType.DuoAnimation:
                IncrementSoloValue(-soloValue * 7 / 10);
                break;
            case OrderType.Sit or OrderType.Animation or OrderType.PersonalityAnimation or OrderType.RandomAnimation:
                IncrementSoloValue(actionValue);
                break;
        }
    }

    /// <summary>
    /// The wish to walk grows by actionValue whatever the amount, so time spent with the partner
    /// raises it too, though soloValue falls, say from 80 by 56 to 24.
    /// </summary>
    void IncrementSoloValue(int amount)
    {
        soloValue = Math.Clamp(soloValue + amount, 0, 100);
        IncrementMoveValue(actionValue);
    }

    void IncrementMoveValue(int amount) => moveValue = Math.Clamp(moveValue + amount, 0, 100);
}
