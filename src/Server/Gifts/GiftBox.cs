namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Where goods wait that no reply can list. They are booked when the player opens them.</summary>
public static class GiftBox
{
    // TODO(Presents): list and open these gifts; add the sender and the deadline
    public static void Put(Call call, long player, IEnumerable<Reward> goods, string title, string text)
    {
        foreach (var reward in goods)
        {
            var gift = call.Edit<Gift>(player, call.NewId());
            gift.ItemId = reward.ItemId;
            gift.Count = reward.Qty;
            gift.Title = title;
            gift.Text = text;
            gift.DeliveredAt = call.Now;
        }
        call.Notify(player, NoticeKey.Giftbox);
    }
}
