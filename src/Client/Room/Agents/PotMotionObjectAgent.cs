/*
 * Carries out a pet's orders along the path from Orderd through Interrupt to Begin, and keeps no
 * wishes: CheckMove rolls against a fixed chance. Waits and walks run as actions of their own,
 * while an interaction sets an EmptyAction and lets the end of its clip order a wait that turns
 * the pet.
 */
namespace Varnel.Ostrel.Room;

using static Varnel.Ostrel.Avatar.AvorinDef;
using State = PotMotionObject.MotionObjectState;

/// <summary>Lets a pet rest, walk and play with avatars.</summary>
public sealed class PotMotionObjectAgent : PotAgent
{
    /// <summary>Milliseconds between two interactions.</summary>
    const long InteractionCooldown = 5000;

    readonly PotMotionObject self;
    readonly float moveSpeed, walkProbability;
    /// <summary>
    /// Zero lets the first interaction pass the cooldown.
    /// </summary>
    long lastInteraction;

    /// <summary>Takes speed and liveliness from the pet's template.</summary>
    public PotMotionObjectAgent(PotMotionObject self) : base(self)
    {
        this.self = self;
        var parameter = self.Node.Get<PotSelfMotionParameter>();
        moveSpeed = parameter?.SpeedRatio ?? PotSelfMotionParameter.DefaultSpeedRatio;
        walkProbability = parameter?.WalkProbability ?? PotSelfMotionParameter.DefaultWalkProbability;
        self.PlayIdle();
    }

    public Node Entity => self.Node;
    public override Direction Direction => self.Direction;

    public bool CanInteract() => TimeUtility.GetCurrentUnixTimestampMillis() - lastInteraction > InteractionCooldown;

    /// <summary>Whether it feels like a walk. It always rests between two.</summary>
    public bool CheckMove() => CurrentOrder != OrderType.Move && GetRandomValue() < walkProbability;

    public void IdleActionOrder() => Orderd(new WaitOrder());

    public override void Orderd(IOrder order, Action? onFinish = null) =>
        Interrupt(() => Begin(order, onFinish), rests: order is not MoveOrder);

    protected override void PlayIdle() => self.PlayIdle();

    void Begin(IOrder order, Action? onFinish)
    {
        switch (order)
        {
            // A direction of MAX falls to the next case, which keeps the present one. The end of
            // the turn starts the idle loop; without a Turn clip that happens at once.
            case WaitOrder { StartDirection: not Direction.MAX and var direction }:
                CurrentAction = new WaitAction(onFinish, Gone);
                self.SetDirection(direction);
                self.Play(State.Turn, blendTime: 0, loop: false, self.PlayIdle);
                break;
            case WaitOrder:
                CurrentAction = new WaitAction(onFinish, Gone);
                self.PlayIdle();
                break;
            case MoveOrder move:
                CurrentAction = new ObjectMoveAction(self, move, moveSpeed);
                break;
            // During the cooldown no case matches: the running action has been ended already, and
            // the pet is left with nothing to do.
            case InteractOrder when CanInteract():
                // Set before Play, which calls back at once if the pet has no Interact clip; set
                // later, it would replace the wait that the callback ordered.
                CurrentAction = new EmptyAction(OrderType.Interact);
                lastInteraction = TimeUtility.GetCurrentUnixTimestampMillis();
                var away = Direction == Direction.LEFT_DOWN ? Direction.RIGHT_DOWN : Direction.LEFT_DOWN;
                self.Play(State.Interact, blendTime: 0, loop: false, () => Orderd(new WaitOrder(away)));
                break;
        }
    }
}
