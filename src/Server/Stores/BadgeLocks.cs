namespace Varnel.Ostrel.Server.Stores;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Fruit badges unlock the Zorido store's products. A badge that does marks the shop in the hub.</summary>
sealed class BadgeLocks : IGoodsKind
{
    public static int Count(Call call) => Items.Of(call, call.Me, ItemCategory.Badge).Count(badge => badge.Stock > 0);

    /// <summary>The acting player's badges at their last look into the store, and at this one.</summary>
    public static (int Seen, int Now) Look(Call call)
    {
        var seen = call.Get<SeenBadges>(call.Me).Count;
        var now = Count(call);
        if (now == seen) return (seen, now);

        call.Edit<SeenBadges>(call.Me).Count = now;
        call.Withdraw(call.Me, NoticeKey.ZoridoStore);
        return (seen, now);
    }

    public void Gained(Call call, ClientItemMst item, int count)
    {
        if (item.Category != ItemCategory.Badge || call.StockOf(item.Id) > count) return;

        var badges = Count(call);
        if (call.Calendar.Running<StoreEntry>().Any(run => run.Entry.Offers.Any(offer => offer.Badges == badges)))
            call.Notify(call.Me, NoticeKey.ZoridoStore);
    }
}
