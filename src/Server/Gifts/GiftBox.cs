namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Where goods wait that no reply can list. They are booked when the player opens them.</summary>
public static class GiftBox
{
    /// <summary>One gift for each kind of goods; <see cref="Gift"/> explains the options.</summary>
    public static void Put(
        Call call, long player, IEnumerable<Reward> goods, string title, string text,
        long sender = 0, long until = 0, bool isReturned = false, int boughtVozi = 0)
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
            gift.BoughtVozi = reward.ItemId == Wallet.VoziId ? boughtVozi : 0;
            call.Notify(player, NoticeKey.Giftbox);
        }
    }

    /// <summary>What can still be opened, newest first. An item that the game no longer has mustn't close the whole box.</summary>
    public static IEnumerable<Gift> Waiting(Call call) => call.All<Gift>(call.Me)
        .Where(gift => !gift.IsOver(call.Now) && call.Content.Items.ContainsKey(gift.ItemId))
        .OrderByDescending(gift => gift.Id, StringComparer.Ordinal);

    /// <summary>Books a gift of the acting player and takes it out of the box.</summary>
    public static GiftboxItemData Open(Call call, Gift gift)
    {
        if (gift.IsOver(call.Now)) throw new Refusal("受け取り期限が過ぎています。");

        var source = (gift.IsReturned ? Source.Returned : Source.Gift) with
        {
            Partner = gift.Sender,
            Detail = gift.Sender == 0 ? gift.Title : gift.Text,
        };
        if (gift.BoughtVozi > 0) call.GiveBoughtVozi(gift.BoughtVozi, gift.Count - gift.BoughtVozi, source);
        else call.Give(call.Me, [new Reward { ItemId = gift.ItemId, Qty = gift.Count }], source);
        call.Delete(gift);
        if (gift.Sender != 0) call.Count(QuestTask.GiftReceive);
        return new GiftboxItemData { ItemId = gift.ItemId, Quantity = gift.Count, KeepUpdateTime = gift.IsReturned };
    }

    /// <summary>The badge goes with the last gift.</summary>
    public static void SettleBadge(Call call)
    {
        if (!Waiting(call).Any()) call.Withdraw(call.Me, NoticeKey.Giftbox);
    }

    /// <summary>Throws away what has waited too long.</summary>
    public static void Sweep(Call call)
    {
        foreach (var gift in call.All<Gift>(call.Me).Where(gift => gift.IsOver(call.Now))) call.Delete(gift);
    }
}
