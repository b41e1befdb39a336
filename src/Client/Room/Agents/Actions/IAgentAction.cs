namespace Varnel.Ostrel.Room;

/// <summary>Carries out one order. Disposing it asks it to stop, which may take some frames.</summary>
public interface IAgentAction : IDisposable
{
    OrderType Type { get; }

    /// <summary>It is over.</summary>
    bool Disposed { get; }
}
