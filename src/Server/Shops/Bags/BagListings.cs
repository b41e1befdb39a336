namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.World;

/// <summary>Adds the bag shops to the special shop's lists, and to the detail of each item that they hold.</summary>
public sealed class BagListings : IReplyFiller<StoreListReply>, IReplyFiller<HistoricalStoreListReply>, IReplyFiller<ItemDetail>
{
    public void Fill(Call call, long player, StoreListReply reply)
    {
        var running = call.Calendar.Running<BagShop>().ToList();
        reply.ShopInfoList.AddRange(Entries(call, running));
        reply.UseBreachTicket |= running.Count > 0;
    }

    public void Fill(Call call, long player, HistoricalStoreListReply reply) =>
        reply.ShopInfoList.AddRange(Entries(call, call.Calendar.Ended<BagShop>()));

    public void Fill(Call call, long player, ItemDetail reply)
    {
        var itemId = call.Content.SetOf(call.Item(reply.Id)).Id;
        foreach (var shop in call.Content.All<BagShop>().Where(shop => shop.Detail.ItemList.Any(item => item.ItemId == itemId)))
        {
            if (call.Calendar.Latest(shop) is not { } period) continue;

            // Clients name the shop that ends last, so the marks are its own.
            if (reply.ShopList.All(other => other.EndTime < period.End))
            {
                reply.IsLimited = shop.Detail.LockedPageInfo is not null;
                reply.IsGachaPresent = reply.IsExclusiveGacha = false;
            }
            reply.ShopList.Add(new ShopDetailInfo
            {
                StoreType = shop.Detail.StoreType,
                Name = shop.Detail.ShopName,
                MainId = shop.Id,
                StartTime = period.Start,
                EndTime = period.End,
            });
        }
    }

    static IEnumerable<StoreInfo> Entries(Call call, IEnumerable<(BagShop Entry, Period Period)> runs) =>
        runs.Select(run => new BagShopRun(call, run.Entry, run.Period).ListEntry());
}
