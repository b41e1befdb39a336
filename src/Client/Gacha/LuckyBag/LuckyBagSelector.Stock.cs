namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.LuckyBag;

// Other players buy too, so the stock is asked for again and again while the bags are listed.
partial class LuckyBagSelector
{
    const int LeastPollMilliseconds = 3000;

    CancellationTokenSource? polling;

    void ReloadStock()
    {
        if (itemList is null) return;

        itemList.ReloadButtonInterval(LeastPollMilliseconds);
        UpdateStock(requestInterval: false);
    }

    /// <param name="requestInterval">The stock is fresh, so that the first request waits for the shop's interval.</param>
    void UpdateStock(bool requestInterval)
    {
        StopPolling();
        polling = CancellationTokenSource.CreateLinkedTokenSource(Cleared);
        PollAsync(requestInterval, polling.Token).Forget(polling.Token);
    }

    void StopPolling() => polling?.Cancel();

    async Task PollAsync(bool isFresh, CancellationToken stopped)
    {
        if (!isFresh) await UpdateStockAsync(stopped);
        while (shopInfo.StockUpdateInterval > 0)
        {
            await Wait.Seconds(Math.Max(LeastPollMilliseconds, shopInfo.StockUpdateInterval) / 1000.0, stopped);
            await UpdateStockAsync(stopped);
        }
    }

    async Task UpdateStockAsync(CancellationToken stopped)
    {
        var request = new ShopId { ShopId_ = shopId };
        var reply = await Network.TryCallAsync(
            to => new LuckyBag.LuckyBagClient(to).StockRequestAsync(request), useConnecting: false, repeatable: true);
        stopped.ThrowIfCancellationRequested();
        if (reply is null) return;

        foreach (var (bagId, stock) in reply.StockList) shopInfo.FindBag(bagId)?.StockInfo = stock;
        itemList?.UpdateStock(reply.StockList);
    }
}
