namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.LuckyBag;

// The stock of the bags, while they are listed.
partial class LuckyBagSelector
{
    const int LeastPollMilliseconds = 3000;

    /// <summary>The selected bag may just have sold out, and a ticket buy it all the same.</summary>
    public void OnRefused() => UpdateStockAsync(Cleared).Forget(Cleared);

    void ReloadStock()
    {
        if (itemList is null) return;

        itemList.ReloadButtonInterval(LeastPollMilliseconds);
        UpdateStock(requestInterval: false);
    }

    /// <param name="requestInterval">The stock is fresh, so that the first request waits for the shop's interval.</param>
    void UpdateStock(bool requestInterval) => StartPolling(
        requestInterval, shopInfo.StockUpdateInterval > 0 ? Math.Max(LeastPollMilliseconds, shopInfo.StockUpdateInterval) : 0,
        UpdateStockAsync);

    async Task UpdateStockAsync(CancellationToken stopped)
    {
        var request = new ShopId { ShopId_ = shopId };
        var reply = await Network.TryCallAsync(
            to => new LuckyBag.LuckyBagClient(to).StockRequestAsync(request), useConnecting: false, repeatable: true);
        stopped.ThrowIfCancellationRequested();
        if (reply is null) return;

        foreach (var (bagId, stock) in reply.StockList) shopInfo.FindBag(bagId)?.StockInfo = stock;
        itemList?.UpdateStock(reply.StockList);
        ShowStock();
    }
}
