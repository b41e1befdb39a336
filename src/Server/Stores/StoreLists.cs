/*
 * Divides the stores between the list of what is announced or open and the history of what has
 * closed. PremiumOpenings reads the first list to find what is still to open.
 */
namespace Varnel.Ostrel.Server.Stores;

using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.World;

/// <summary>Enters the stores into the special shop's lists.</summary>
sealed class StoreLists : IReplyFiller<StoreListReply>, IReplyFiller<HistoricalStoreListReply>
{
    public void Fill(Call call, long player, StoreListReply reply)
    {
        var open = StoreRun.Latest(call).Where(run => run is { IsOpen: true, IsZorido: false });
        // Announced runs come first, then open ones, newest first. The list is read twice below.
        var listed = StoreRun.Announced(call).Concat(open.OrderByDescending(run => run.Period.Start)).ToList();
        reply.ShopInfoList.AddRange(listed.SelectMany(run => run.Entrances()));
        reply.UseBreachTicket |= listed.Count > 0;
    }

    /// <summary>
    /// A closed store whose next run is already announced is left out, or it would stand in both
    /// lists.
    /// </summary>
    public void Fill(Call call, long player, HistoricalStoreListReply reply) => reply.ShopInfoList.AddRange(
        StoreRun.Latest(call).Where(run => run is { IsOpen: false, IsZorido: false })
            .ExceptBy(StoreRun.Announced(call).Select(run => run.Id), run => run.Id)
            .SelectMany(run => run.Entrances()));
}
