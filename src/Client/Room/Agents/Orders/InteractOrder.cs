namespace Varnel.Ostrel.Room;

/// <summary>A pet plays with the avatar before it.</summary>
public sealed record InteractOrder : IOrder
{
    public OrderType Type => OrderType.Interact;
}
