namespace Varnel.Ostrel.Room;

/// <summary>Keeps its agent busy until it is disposed, while something else moves the body.</summary>
public sealed class EmptyAction(OrderType type = OrderType.Empty) : IAgentAction
{
    public OrderType Type => type;
    public bool Disposed { get; private set; }

    public void Dispose() => Disposed = true;
}
