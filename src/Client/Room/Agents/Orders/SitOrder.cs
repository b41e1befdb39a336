namespace Varnel.Ostrel.Room;

/// <param name="Duration">Seconds, without sitting down and standing up.</param>
public sealed record SitOrder(float Duration, OrderType Type = OrderType.Sit) : IOrder;
