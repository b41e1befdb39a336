/*
 * Gives each avatar the same sit order, whatever its index.
 */
namespace Varnel.Ostrel.Room;

public sealed record DuoSitOrder(float Duration) : IDuoOrder
{
    public IOrder ToSingle(int index) => new SitOrder(Duration, OrderType.DuoSit);
}
