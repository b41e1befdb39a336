namespace Varnel.Ostrel.Room;

/// <summary>Takes the orders for an avatar or a pet.</summary>
public interface IPotAgent
{
    Vector2Int CellPosition { get; }

    /// <param name="onFinish">Only waits and animations call it.</param>
    void Orderd(IOrder order, Action? onFinish = null);
}
