namespace Varnel.Ostrel.Server.Stores;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.World;

/// <summary>Enters the stores into the special shop's lists, and into the detail of each item that they sell or have sold.</summary>
sealed class StoreLists : IReplyFiller<StoreListReply>, IReplyFiller<HistoricalStoreListReply>, IReplyFiller<ItemDetail>
{
    public void Fill(Call call, long player, StoreListReply reply)
    {
        var open = StoreRun.Latest(call).Where(run => run is { IsOpen: true, IsZorido: false });
        var listed = StoreRun.Announced(call).Concat(open.OrderByDescending(run => run.Period.Start)).ToList();
        reply.ShopInfoList.AddRange(listed.SelectMany(run => run.Entrances()));
        reply.UseBreachTicket |= listed.Count > 0;
    }

    public void Fill(Call call, long player, HistoricalStoreListReply reply) => reply.ShopInfoList.AddRange(
        StoreRun.Latest(call).Where(run => run is { IsOpen: false, IsZorido: false })
            .ExceptBy(StoreRun.Announced(call).Select(run => run.Id), run => run.Id)
            .SelectMany(run => run.Entrances()));

    public void Fill(Call call, long player, ItemDetail reply)
    {
        var itemId = call.Content.SetOf(call.Item(reply.Id)).Id;
        var runs = StoreRun.Latest(call).Where(run => run.Store.Offers.Any(offer => offer.ItemId == itemId)).ToList();
        var badges = BadgeLocks.Count(call);
        foreach (var run in runs)
        {
            // What the player can surely buy goes before what gives it by luck.
            var sells = run is { IsOpen: true, IsLocked: false } && run.Store.Offers.Any(offer =>
                offer.ItemId == itemId && offer.Badges <= badges && run.StockOf(offer) != 0 && run.Allows(offer, 1));
            reply.ShopList.Insert(sells ? 0 : reply.ShopList.Count, new ShopDetailInfo
            {
                StoreType = run.Store.Detail.StoreType,
                Name = run.Store.Detail.Name,
                MainId = run.Id,
                StartTime = run.Period.Start,
                EndTime = run.Period.End,
            });
        }

        // Clients name the first shop that is open, or else the one that closed last, so the marks are its own.
        var named = reply.ShopList.FirstOrDefault(shop => call.Now < shop.EndTime) ?? reply.ShopList.MaxBy(shop => shop.EndTime);
        if (runs.Find(run => run.Id == named?.MainId) is not { } store) return;

        reply.IsLimited = store.Store.Detail.LockedPageInfo is not null;
        reply.IsGachaPresent = reply.IsExclusiveGacha = false;
    }
}
