namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>Walks through way points. Without an animation the agent chooses the gait, without a direction the facing stays.</summary>
/// <param name="StartReaction">The avatar starts as if called.</param>
public sealed record MoveOrder(
    Vector2Int[] Paths,
    AnimationType Animation = AnimationType.None,
    AvorinDef.Direction FinishDirection = AvorinDef.Direction.MAX,
    bool StartReaction = false,
    OrderType Type = OrderType.Move) : IOrder
{
    /// <summary>In cells. The step to the first way point counts only when that is the only one.</summary>
    public float GetDistance(Vector2Int start) =>
        Paths is [var only] ? Vector2Int.Distance(start, only) : Paths.Zip(Paths.Skip(1), Vector2Int.Distance).Sum();
}
