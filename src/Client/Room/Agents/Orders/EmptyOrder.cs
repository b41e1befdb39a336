namespace Varnel.Ostrel.Room;

/// <summary>Keeps an avatar from acting on its own until the next order.</summary>
public sealed record EmptyOrder : IOrder
{
    public OrderType Type => OrderType.Empty;
}
