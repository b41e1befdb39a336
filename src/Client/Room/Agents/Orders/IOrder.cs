namespace Varnel.Ostrel.Room;

/// <summary>What an avatar or a pet shall do next. Its agent turns the order into an action.</summary>
public interface IOrder
{
    OrderType Type { get; }
}
