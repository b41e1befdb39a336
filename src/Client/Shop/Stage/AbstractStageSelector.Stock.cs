namespace Varnel.Ostrel.Shop;

// Other players buy too, so the stock is asked for again and again while the goods are listed.
partial class AbstractStageSelector
{
    CancellationTokenSource? polling;

    /// <summary>Begins anew, in place of any earlier poll.</summary>
    /// <param name="isFresh">The stock has just come, so the first question waits for the interval.</param>
    /// <param name="interval">In milliseconds; without one there is no second question.</param>
    protected void StartPolling(bool isFresh, long interval, Func<CancellationToken, Task> ask)
    {
        StopPolling();
        polling = CancellationTokenSource.CreateLinkedTokenSource(Cleared);
        PollAsync(polling.Token).Forget(polling.Token);

        async Task PollAsync(CancellationToken stopped)
        {
            if (!isFresh) await ask(stopped);
            while (interval > 0)
            {
                await Wait.Seconds(interval / 1000.0, stopped);
                await ask(stopped);
            }
        }
    }

    /// <summary>A reply that is still on its way changes nothing.</summary>
    protected void StopPolling() => polling?.Cancel();
}
