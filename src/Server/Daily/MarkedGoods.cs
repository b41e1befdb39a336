namespace Varnel.Ostrel.Server.Daily;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Tells players that a wish has come true, and keeps what they have locked. Neighbours then wish for something else.</summary>
sealed class MarkedGoods : IGoodsKind
{
    public void Gained(Call call, ClientItemMst item, int count)
    {
        var id = call.Content.SetOf(item).Id;
        if (!call.Get<ItemMarks>(call.Me).Wishes.Exists(wish => wish.ItemId == id)) return;

        if (Neighbours.IsOne(call, call.Me)) Neighbours.WishAnew(call);
        else call.Notify(call.Me, NoticeKey.WishGet);
    }

    public int Kept(Call call, string itemId) => ItemMarks.IsLocked(call, call.Me, itemId)
        ? throw new Refusal("ロック中のアイテムです。\nロックを外してからお試しください。")
        : 0;
}
