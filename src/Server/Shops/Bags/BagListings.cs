/*
 * Adds bag shops to two store replies: running ones to the current list, ended ones to the
 * historical list. Both go through Entries, which turns each run into a list entry.
 */
namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.World;

/// <summary>Adds the bag shops to the special shop's lists.</summary>
public sealed class BagListings : IReplyFiller<StoreListReply>, IReplyFiller<HistoricalStoreListReply>
{
    public void Fill(Call call, long player, StoreListReply reply)
    {
        // Made a list because it is used twice, for the entries and for the count.
        var running = call.Calendar.Running<BagShop>().ToList();
        reply.ShopInfoList.AddRange(Entries(call, running));
        // Or-assignment keeps a true that was set before, even when no bag shop runs.
        reply.UseBreachTicket |= running.Count > 0;
    }

    public void Fill(Call call, long player, HistoricalStoreListReply reply) =>
        reply.ShopInfoList.AddRange(Entries(call, call.Calendar.Ended<BagShop>()));

    /// <summary>
    /// Lazy: the entries are built only when AddRange walks through them.
    /// </summary>
    static IEnumerable<StoreInfo> Entries(Call call, IEnumerable<(BagShop Entry, Period Period)> runs) =>
        runs.Select(run => new BagShopRun(call, run.Entry, run.Period).ListEntry());
}
