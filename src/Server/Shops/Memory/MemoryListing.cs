/*
 * Puts the first running memory event into the store list as one entry with its title, picture and
 * period, and leaves the home reply untouched, asking MemoryBook to update the badge instead.
 */
namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.World;

/// <summary>Adds the running memory event to the special shop's list, and its badge to the hub.</summary>
public sealed class MemoryListing : IReplyFiller<StoreListReply>, IReplyFiller<MyHomeInfoReply>
{
    public void Fill(Call call, long player, MyHomeInfoReply reply) => MemoryBook.UpdateBadge(call);

    /// <summary>
    /// Take(1) keeps the list to one entry even if several runs overlap; with none running, nothing
    /// is added.
    /// </summary>
    public void Fill(Call call, long player, StoreListReply reply) => reply.ShopInfoList.AddRange(
        call.Calendar.Running<MemoryEvent>().Take(1).Select(run => new StoreInfo
        {
            Type = StoreType.ReproductGachaEvent,
            Id = "memory",
            Name = run.Entry.Title,
            Thumbnail = run.Entry.Thumbnail,
            StartDate = run.Period.Start,
            EndDate = run.Period.End,
            IsLastDay = run.Period.IsLastDay(call.Now),
        }));
}
