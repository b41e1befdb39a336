namespace Varnel.Ostrel.Room;

/// <summary>What a pair of avatars shall do together.</summary>
public interface IDuoOrder
{
    /// <summary>One avatar's part; null if it has none.</summary>
    IOrder? ToSingle(int index);
}
