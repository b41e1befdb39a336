namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Where goods wait that no reply can list. They are booked when the player opens them.</summary>
public static class GiftBox
{
    /// <summary>One gift for each kind of goods; <see cref="Gift"/> explains the options.</summary>
    public static void Put(
        Call call, long player, IEnumerable<Reward> goods, string title, string text,
        long sender = 0, long until = 0, bool isReturned = false)
    {
        foreach (var reward in goods.Where(reward => reward.Qty > 0))
        {
            var gift = call.Edit<Gift>(player, call.NewId());
            gift.ItemId = call.Item(reward.ItemId).Id;
            gift.Count = reward.Qty;
            gift.Title = title;
            gift.Text = text;
            gift.DeliveredAt = call.Now;
            gift.Sender = sender;
            gift.Until = until;
            gift.IsReturned = isReturned;
            call.Notify(player, NoticeKey.Giftbox);
        }
    }

    // TODO(Presents): list and open these gifts
    /// <summary>What can still be opened, newest first.</summary>
    public static IEnumerable<Gift> Waiting(Call call) =>
        call.All<Gift>(call.Me).Where(gift => gift.Until == 0 || call.Now < gift.Until)
            .OrderByDescending(gift => gift.Id, StringComparer.Ordinal);
}
