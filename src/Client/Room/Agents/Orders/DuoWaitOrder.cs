/*
 * Lets each avatar wait, facing its own array entry, or unturned without an array.
 */
namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;

public sealed record DuoWaitOrder(AvorinDef.Direction[]? StartDirection = null) : IDuoOrder
{
    public IOrder ToSingle(int index) => new WaitOrder(StartDirection?[index] ?? AvorinDef.Direction.MAX, Type: OrderType.DuoWait);
}
