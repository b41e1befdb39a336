namespace Varnel.Ostrel.Room;

public sealed class WaitAction : IAgentAction
{
    const float LongestWait = 2;

    /// <summary>Waits for a random time.</summary>
    /// <param name="onFinish">Isn't called when the wait is cut short.</param>
    public WaitAction(Action? onFinish, CancellationToken gone) => WaitAsync(Dice.Next(0, LongestWait), onFinish, gone).Forget(gone);

    public OrderType Type => OrderType.Wait;
    public bool Disposed { get; private set; }

    public void Dispose() => Disposed = true;

    async Task WaitAsync(float seconds, Action? onFinish, CancellationToken gone)
    {
        await Wait.Seconds(seconds, gone);
        if (Disposed) return;

        Dispose();
        onFinish?.Invoke();
    }
}
