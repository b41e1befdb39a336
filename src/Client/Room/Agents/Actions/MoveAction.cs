/*
 * Walks an avatar along an order's path by supplying the steps that WalkAction leaves open. Start
 * leads to SetOff, then Walk with PlayWalk, and on arrival to Settle; a path of no length goes
 * straight to Settle. Turns and the reaction hand over to the next step through their animation's
 * end callback.
 */
namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;
using static Varnel.Ostrel.Avatar.AvorinDef;

/// <summary>An avatar's walk.</summary>
public sealed class MoveAction : WalkAction
{
    /// <summary>An avatar that is called to a place nearer than this doesn't look there.</summary>
    const float ReactionDistance = 0.5f;

    readonly PotAvorin target;
    readonly AnimationType gait;
    readonly bool startReaction;

    public MoveAction(PotAvorin target, MoveOrder order, AnimationType animation, float speed, bool startReaction)
        : base(target, order, speed)
    {
        this.target = target;
        this.startReaction = startReaction;
        gait = animation;
        // Comes last, because SetOff and Settle already use the fields set above.
        Start();
    }

    protected override Direction Facing { get => target.Entity.GetDirection(); set => target.Entity.SetDirection(value); }

    protected override void SetOff()
    {
        if (!startReaction)
        {
            TurnTo(FacingFirst, Walk);
            return;
        }
        // The path has a last point here, since Start calls SetOff only for a distance above zero.
        var goal = IsometricProjection.ToScreenSpace(Order.Paths[^1]);
        if (Vector3.Distance(Position, goal) > ReactionDistance) Facing = Position.X < goal.X ? Direction.RIGHT_DOWN : Direction.LEFT_DOWN;
        // Walk checks Disposed first, so an action stopped during the reaction doesn't set off
        // afterwards.
        Play(AnimationType.Reaction, loop: false, Walk);
    }

    protected override void PlayWalk() => Play(gait, loop: true);

    protected override void Settle() => TurnTo(Order.FinishDirection, () =>
    {
        Play(AnimationType.Idle, loop: true);
        Dispose();
    });

    void TurnTo(Direction direction, Action then)
    {
        // MAX asks for no direction, so the next step runs at once, without a turn.
        if (direction == Direction.MAX || direction == Facing)
        {
            then();
            return;
        }
        Facing = direction;
        Play(AnimationType.Turn, loop: false, then);
    }

    void Play(AnimationType animation, bool loop, Action? onFinish = null) =>
        target.Entity.Animation.Play(animation, ActionComponent.BlendTime, loop, onFinish);
}
