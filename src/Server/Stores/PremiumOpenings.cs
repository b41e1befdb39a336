/*
 * Works out, from the special shop's own list, which stores are still to open and how many wait
 * for each. Current gathers a StoreListReply for the acting player, Among keeps the stores whose
 * start lies ahead, and Describe counts the queues. A player's choice is stored as a PremiumWait,
 * which Wait writes, while a neighbour's choice is computed from their number. Because the opening
 * ends when its earliest store starts, its id changes from then on and the remaining stores form
 * the next one.
 */
namespace Varnel.Ostrel.Server.Stores;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Waiting for whatever the special shop lists before it opens.</summary>
public sealed class PremiumOpenings : IReplyFiller<PremiumOpenInfoReply>, IReplyFiller<MyHomeInfoReply>
{
    /// <summary>Of so many neighbours one waits for no store.</summary>
    const int Indifferent = 3;

    /// <summary>
    /// StoreRun.Announced asks here too, so a store enters the list at the moment its opening
    /// begins.
    /// </summary>
    public static long AnnouncedAt(Call call, long opening) => opening - call.Rules.Of<StoreRules>().AnnounceHours * Time.Hour;

    /// <summary>Null while nothing is announced.</summary>
    public static PremiumOpening? Current(Call call) => Among(call, call.Gather(call.Me, new StoreListReply()).ShopInfoList);

    /// <inheritdoc cref="Current"/>
    public static PremiumOpening? Among(Call call, IEnumerable<StoreInfo> listed) =>
        listed.Where(store => store.StartDate > call.Now).OrderBy(store => store.StartDate).ToList() is [var first, ..] coming
            ? new(AnnouncedAt(call, first.StartDate), first.StartDate, coming)
            : null;

    /// <summary>A neighbour joins the queue when they first play after the announcement.</summary>
    public static PremiumOpenInfoReply Describe(Call call, PremiumOpening? opening)
    {
        if (opening is null) return new();

        // A neighbour's number alone decides, so counts don't jump between calls while the list
        // stays the same. With two stores, number 6 waits for none (6 % 3 = 0), and number 7 for
        // the first (7 / 3 = 2, 2 % 2 = 0). A store without a queue gets an empty group, hence 0.
        var queues = Neighbours.All(call).Where(one => one.Number % Indifferent != 0 && one.LastSeen(call.Now) >= opening.Start)
            .Select(one => opening.Stores[one.Number / Indifferent % opening.Stores.Count].Id)
            .Concat(call.All<PremiumWait>().Select(wait => wait.StoreAt(call.Now)))
            .ToLookup(id => id);
        return new PremiumOpenInfoReply
        {
            PremiumOpenId = opening.Id,
            PageId = opening.PageId,
            StartTime = opening.Start,
            EndTime = opening.End,
            InfoList = { opening.Stores.Select(store => new PremiumOpenInfo { StoreId = store.Id, WaitCount = queues[store.Id].Count() }) },
        };
    }

    /// <summary>An empty store id ends the wait; an empty opening id means the present one.</summary>
    public static PremiumOpenInfoReply Wait(Call call, string openingId, string storeId)
    {
        var opening = Current(call);
        // An outdated opening id finds no store, so choosing one is refused below, while ending a
        // wait still works.
        var store = openingId == "" || openingId == opening?.Id ? opening?.Stores.FirstOrDefault(store => store.Id == storeId) : null;
        if (store is null && storeId != "") throw new Refusal("このお店の開店待ちは終了しました。");

        var wait = call.Edit<PremiumWait>(call.Me);
        wait.StoreId = storeId;
        // This is the chosen store's own start, not the opening's end, so a wait for a later store
        // outlasts the first opening. With 0, StoreAt reports no wait at any time.
        wait.Until = store?.StartDate ?? 0;
        return Describe(call, opening);
    }

    public void Fill(Call call, long player, PremiumOpenInfoReply reply) => reply.MergeFrom(Describe(call, Current(call)));

    public void Fill(Call call, long player, MyHomeInfoReply reply) => reply.PremiumOpenWaitInfo = Current(call) is not { } opening
        ? new()
        : new()
        {
            PremiumOpenId = opening.Id,
            PageId = opening.PageId,
            StoreId = call.Get<PremiumWait>(player).StoreAt(call.Now),
            StartTime = opening.Start,
            EndTime = opening.End,
        };
}
