/*
 * Moves goods from the acting player to a friend's gift box. Surrender checks the offer and takes
 * items and price, and Deliver puts the goods into the box; Send does both at once, while
 * Exchanges calls them at different steps and keeps the goods in between.
 */
namespace Varnel.Ostrel.Server.Gifts;

using System.Globalization;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>How the acting player gives something to a friend. Exchanges go by the same checks.</summary>
public static class Giving
{
    public static void NeedFriend(Call call, long other)
    {
        if (!Friendships.IsFriend(call, other) || Blocks.Between(call, other)) throw new Refusal("ギフトはフレンドにだけ贈れます。");
    }

    public static void Send(Call call, long friend, OfferItems offer, string message)
    {
        var longest = call.Rules.Of<GiftRules>().MessageLength;
        // Counts text elements, not chars, so an emoji made of several chars counts as one.
        if (new StringInfo(message).LengthInTextElements > longest) throw new Refusal($"メッセージは{longest}文字までです。");

        // Surrender runs first as an argument, so a refused offer delivers nothing.
        Deliver(call, friend, Surrender(call, friend, offer, message), "フレンドからのギフト", message);
        Pushes.Send(call, friend, PushType.PresentReceived);
        GiftDeed.Answer(call, friend, new ReturnGift());
    }

    /// <summary>Checks an offer and takes its items and its price from the acting player.</summary>
    public static List<Reward> Surrender(Call call, long friend, OfferItems? offer, string note)
    {
        NeedFriend(call, friend);
        var most = call.Rules.Of<GiftRules>().MostKinds;
        if (offer is not { ItemList.Count: > 0 }) throw new Refusal("アイテムが選ばれていません。");
        if (offer.ItemList.Count > most) throw new Refusal($"一度に贈れるアイテムは{most}種類までです。");
        if (offer.ItemList.Any(one => !call.Item(one.ItemId).IsPresent)) throw new Refusal("贈ることが出来ないアイテムです。");

        // This comes before the merging below because it refuses any quantity under 1; otherwise a
        // negative row could cancel out another of the same item.
        var price = GiftPrices.Offer(call, [.. offer.ItemList]).Price;
        // Rows of one item become one reward: 1 and 2 copies make 3. The limit on kinds above
        // counts the rows before they merge.
        List<Reward> goods =
            [.. offer.ItemList.GroupBy(one => one.ItemId, (id, same) => new Reward { ItemId = id, Qty = same.Sum(one => one.Quantity) })];
        var source = Source.Gift with { Partner = friend, Detail = note };
        call.Take(call.Me, goods, source);
        call.Pay(Wallet.VoziId, price, offer.Price, source);
        return goods;
    }

    /// <summary>Puts what the acting player has surrendered into the friend's gift box.</summary>
    public static void Deliver(Call call, long friend, IEnumerable<Reward> goods, string title, string message)
    {
        GiftBox.Put(call, friend, goods, title, message, sender: call.Me);
        Friendships.Earn(call, friend, FriendPointKind.Gift);
        // FirstProposal listens for this count, and a player's first gift sets off a friend's
        // proposal.
        call.Count(QuestTask.GiftSend);
    }
}
