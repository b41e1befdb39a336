namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Who comes home is told of the gifts that still wait, also of those that they have left in the box.</summary>
sealed class GiftReminder : IReplyFiller<MyHomeInfoReply>
{
    public void Fill(Call call, long player, MyHomeInfoReply reply)
    {
        var isShown = call.Get<Notices>(player).Badges.ContainsKey(NoticeKey.Giftbox.WireName());
        if (!isShown && GiftBox.Waiting(call).Any()) call.Notify(player, NoticeKey.Giftbox);
    }
}
