namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;

/// <summary>Stands for a moment. Without a direction the facing stays.</summary>
/// <param name="ForceNormal">Doesn't show the avatar's need meanwhile.</param>
public sealed record WaitOrder(
    AvorinDef.Direction StartDirection = AvorinDef.Direction.MAX, bool ForceNormal = false, OrderType Type = OrderType.Wait) : IOrder;
