/*
 * Walks a pet along an order's path, filling in the steps of WalkAction: SetOff turns the pet if
 * needed, PlayWalk animates the way, and Settle ends the action.
 */
namespace Varnel.Ostrel.Room;

using static Varnel.Ostrel.Avatar.AvorinDef;
using State = PotMotionObject.MotionObjectState;

/// <summary>A pet's walk.</summary>
public sealed class ObjectMoveAction : WalkAction
{
    readonly PotMotionObject target;

    public ObjectMoveAction(PotMotionObject target, MoveOrder order, float speed) : base(target, order, speed)
    {
        this.target = target;
        // The base steps read Facing, which needs the target, so this follows the assignment.
        Start();
    }

    protected override Direction Facing { get => target.Direction; set => target.SetDirection(value); }

    protected override void SetOff()
    {
        var facing = FacingFirst;
        if (facing == Facing)
        {
            Walk();
            return;
        }
        Facing = facing;
        // Walk starts from the end of the turn, not beside it.
        target.Play(State.Turn, blendTime: 0, loop: false, Walk);
    }

    protected override void PlayWalk() => target.Play(State.Walk, ActionComponent.BlendTime, loop: true);

    protected override void Settle()
    {
        if (Order.FinishDirection == Direction.MAX || Order.FinishDirection == Facing) target.PlayIdle();
        else Facing = Order.FinishDirection;
        // Ends in the same call, whereas an avatar's walk first waits for its last turn.
        Dispose();
    }
}
