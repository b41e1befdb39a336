namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.Notes;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>A neighbour looks into their gift box, and then turns to a player who is still their friend.</summary>
public abstract class GiftDeed : AgendaEntry
{
    public long Player { get; set; }

    public static void Answer(Call call, long other, GiftDeed deed)
    {
        deed.Player = call.Me;
        Neighbours.Answer(call, other, deed, call.Rules.Of<GiftRules>().AnswerSeconds);
    }

    protected internal sealed override void Run(Call call)
    {
        Neighbours.DropIn(call);
        foreach (var gift in GiftBox.Waiting(call)) GiftBox.Open(call, gift);
        if (Friendships.IsFriend(call, Player)) Act(call, Neighbours.CharacterOf(call, call.Me)!);
    }

    protected abstract void Act(Call call, Character who);

    /// <summary>
    /// One copy of something to spare that the player wants, else of the neighbour's taste: first what the player asks for, then what they
    /// wish for, then what neither the neighbour wishes for nor the player has. Neighbours play too, so one who has none to spare has just
    /// drawn it.
    /// </summary>
    protected OfferItems Choose(Call call, Character who, ItemRarity atMost)
    {
        var (asked, wished, own) = (Open(AskedBy(call, Player)), Open(WishesOf(call, Player)), WishesOf(call, call.Me).ToHashSet());
        var liked = who.Taste.SelectMany(theme => call.Content.Get<ItemTheme>(theme).ItemIdList)
            .Union(asked.Union(wished).Where(id => call.StockOf(id) > 1))
            .Select(call.Item).Where(item => item.IsPresent).ToArray();
        call.Random.Shuffle(liked);
        var released = liked.Where(item => item.StartAt <= call.Now);
        var id = released.MinBy(item => (item.Rarity > atMost, !asked.Contains(item.Id), !wished.Contains(item.Id), own.Contains(item.Id),
            call.Get<OwnedItem>(Player, item.Id).Stock > 0))!.Id;

        var offer = GiftPrices.Offer(call, new ItemIdAndQuantity { ItemId = id, Quantity = 1 });
        var kept = Math.Max(1, Equipment.CountOf(call, call.Me, id));
        Reward[] lacking =
        [
            new() { ItemId = id, Qty = kept + 1 - call.StockOf(id) },
            new() { ItemId = Wallet.VoziId, Qty = (int)Math.Max(0, offer.Price - call.Get<Wallet>(call.Me).Vozi) },
        ];
        call.Give(call.Me, lacking, Source.Gacha);
        return offer;

        // What the player has got by now, or will find in their gift box, may still stand in their lists.
        HashSet<string> Open(IEnumerable<string> ids) =>
        [
            .. ids.Where(id => call.Get<OwnedItem>(Player, id).Stock == 0)
                .Except(GiftBox.Waiting(call.As(Player)).Select(gift => gift.ItemId)),
        ];
    }

    /// <summary>What a player asks for on the note board, where neighbours offer it.</summary>
    static IEnumerable<string> AskedBy(Call call, long player) => Pages.Of(call, player).SelectMany(page => page.Entry.Items)
        .Where(item => item.Side == PeloraNoteExchangeItemType.Wish).Select(item => item.Id);

    static IEnumerable<string> WishesOf(Call call, long player) => call.Get<ItemMarks>(player).Wishes.Select(wish => wish.ItemId);
}
