namespace Varnel.Ostrel.Room;

using static Varnel.Ostrel.Avatar.AvorinDef;

/// <summary>Walks along a smooth curve through an order's way points, facing the way it goes.</summary>
public abstract class WalkAction(PotCellObject walker, MoveOrder order, float speed) : IAgentAction
{
    /// <summary>Room units in a second, at speed 1.</summary>
    const float BaseSpeed = 0.8f;

    /// <summary>A shorter way to the side is no reason to turn.</summary>
    const float TurnThreshold = 0.2f;

    Tween? movement;
    float lastFacingX;

    public OrderType Type => OrderType.Move;
    public bool Disposed { get; private set; }

    protected MoveOrder Order => order;
    protected Vector3 Position => walker.Node.WorldPosition;
    protected abstract Direction Facing { get; set; }

    /// <summary>Stops where it is.</summary>
    public void Dispose()
    {
        movement?.Kill();
        Disposed = true;
    }

    /// <summary>Whoever has no way to go only takes the last cell and direction.</summary>
    protected void Start()
    {
        if (order.GetDistance(walker.CellPosition) > 0) SetOff();
        else Arrive();
    }

    /// <summary>Turns to the first way point, then calls <see cref="Walk"/>.</summary>
    protected abstract void SetOff();

    protected abstract void PlayWalk();

    /// <summary>Takes the order's last direction, then disposes the action.</summary>
    protected abstract void Settle();

    protected Direction FacingFirst => FacingAlong(IsometricProjection.ToScreenSpace(order.Paths[0]).X - Position.X);

    protected void Walk()
    {
        if (Disposed) return;

        // A thinned way may name its goal twice.
        var points = order.Paths.Distinct().Select(IsometricProjection.ToScreenSpace).ToArray();
        var way = points is [_] ? [Position, .. points] : points;
        var length = way.Zip(way.Skip(1), Vector3.Distance).Sum();
        lastFacingX = Position.X;
        PlayWalk();
        var local = Array.ConvertAll(points, point => walker.Node.Parent?.ToLocal(point) ?? point);
        movement = walker.Node.TweenPath(local, length / (speed * BaseSpeed)).OnStep(_ => FaceAhead()).OnDone(Arrive);
    }

    Direction FacingAlong(float way) => Math.Abs(way) <= TurnThreshold ? Facing : way > 0 ? Direction.RIGHT_DOWN : Direction.LEFT_DOWN;

    void FaceAhead()
    {
        var way = Position.X - lastFacingX;
        if (Math.Abs(way) <= TurnThreshold) return;

        if (FacingAlong(way) != Facing) Facing = FacingAlong(way);
        lastFacingX = Position.X;
    }

    void Arrive()
    {
        if (order.Paths is [.., var last]) walker.SetCellPosition(last, force: true);
        Settle();
    }
}
