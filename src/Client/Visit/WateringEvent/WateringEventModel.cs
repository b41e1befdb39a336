/*
 * Loads the event page into Data and, while that page is counting, asks for the total at intervals
 * and raises each reply to the subscribers. The replies don't touch Data. LoadAsync has to succeed
 * before StartIntervalCountUpdate, or the loop ends at once.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;

/// <summary>Fetches the watering event's page, and keeps its totals current.</summary>
public sealed class WateringEventModel(INetworkHandler network, IItemMasterHolder itemMaster) : IDisposable
{
    readonly Signal<TotalCountReply> updateCount = new();
    CancellationTokenSource? polling;

    /// <summary>A failed load leaves the last.</summary>
    public WateringEventData? Data { get; private set; }

    public Observable<TotalCountReply> UpdateCountObservable => updateCount;

    public async Task LoadAsync()
    {
        if (await network.TryCallAsync(to => new EventWater.EventWaterClient(to).GetEventPageAsync(new Empty())) is { } page)
            Data = new(page, itemMaster);
    }

    /// <summary>Polls until the count ends or a call fails.</summary>
    public void StartIntervalCountUpdate()
    {
        // Cancels the loop of an earlier start, so that two don't poll side by side.
        StopIntervalCountUpdate();
        polling = new();
        PollAsync(polling.Token).Forget(polling.Token);
    }

    public void StopIntervalCountUpdate() => polling?.Cancel();

    public void Dispose() => StopIntervalCountUpdate();

    async Task PollAsync(CancellationToken token)
    {
        // Data is read anew each round, so a reload can change the interval or end the loop.
        while (Data is { IsCounting: true } data)
        {
            await Wait.Seconds(data.Page.CountIntervalSec, token);
            var asking = network.CallAsync(to => new EventWater.EventWaterClient(to).GetTotalCountAsync(new Empty()), useConnecting: false);
            // The call itself doesn't get the token: cancelling ends the waiting, and a late reply
            // is not raised.
            updateCount.Raise(await asking.WaitAsync(token));
        }
    }
}
