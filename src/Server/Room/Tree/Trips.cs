namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Fruit sharing: the avatars carry one fruit away and come back with somebody else's.</summary>
public static class Trips
{
    /// <summary>As many as the client's choice has room for.</summary>
    const int MostChoices = 3;

    public static SharingFruitStatus Describe(Call call)
    {
        var trip = call.Get<TripState>(call.Me);
        if (!trip.Unlocked) return new SharingFruitStatus();

        var length = call.Rules.Of<SharingRules>().Trip;
        var returnTime = trip.ReturnTime == 0 ? 0 : call.EndOf(trip.ReturnTime - length, length);
        if (returnTime < trip.ReturnTime)
        {
            // They stay, also when the clock comes to the old time again. Clients take the fruit only with this notice.
            call.Edit<TripState>(call.Me).ReturnTime = returnTime;
            call.Notify(call.Me, NoticeKey.SharingFruitTake);
        }
        var choices = HeldFruit(call).OrderByDescending(fruit => fruit.Stock).ThenBy(fruit => fruit.Id, StringComparer.Ordinal)
            .Take(MostChoices).Select(fruit => new ItemIdAndQuantity { ItemId = fruit.Id, Quantity = fruit.Stock }).ToList();
        return new SharingFruitStatus
        {
            Unlocked = true,
            CanPass = returnTime == 0 && choices.Count > 0,
            CanTake = returnTime != 0 && returnTime <= call.Now,
            ReturnTime = returnTime,
            FruitList = { choices },
        };
    }

    public static void Pass(Call call, string itemId, bool anonymous)
    {
        if (!Describe(call).CanPass) throw new Refusal("まだおすそわけの気分じゃないみたい");
        if (call.Item(itemId).Category != ItemCategory.PelorinFruit) throw new Refusal("木の実を選んでください。");

        call.Take(call.Me, itemId, 1, Source.Sharing);
        var shared = call.Edit<SharedFruit>(call.Me, call.NewId());
        shared.ItemId = itemId;
        shared.Anonymous = anonymous;
        call.Withdraw(call.Me, NoticeKey.SharingFruitPass);
        SetOut(call);
    }

    public static TakeFruitReply Take(Call call)
    {
        if (!Describe(call).CanTake) throw new Refusal("ペロリンはまだなにも持ってきていません。");

        var (giver, itemId, anonymous) = Match(call);
        var source = Source.Sharing with { Partner = anonymous ? 0 : giver };
        call.Give(call.Me, [new Reward { ItemId = itemId, Qty = 1 }], source);
        var trip = call.Edit<TripState>(call.Me);
        (trip.ReturnTime, trip.HasTaken) = (0, true);
        call.Withdraw(call.Me, NoticeKey.SharingFruitTake);
        call.Notify(call.Me, NoticeKey.SharingFruitPass);

        var rules = call.Rules.Of<SharingRules>();
        return new TakeFruitReply
        {
            ItemId = itemId,
            Anonymous = anonymous,
            UserInfo = anonymous ? null : call.Describe(giver),
            BonusItemList = { call.Give(call.Me, call.Random.NextDouble() < rules.BonusChance ? rules.Bonus : [], Source.Sharing) },
        };
    }

    /// <summary>With enough fruit sharing begins: the first trip needs no fruit, so that the player receives before giving.</summary>
    public static void OnHarvest(Call call)
    {
        if (Describe(call).CanPass) call.Notify(call.Me, NoticeKey.SharingFruitPass);
        if (call.Get<TripState>(call.Me).Unlocked) return;
        if (HeldFruit(call).Sum(fruit => fruit.Stock) < call.Rules.Of<SharingRules>().UnlockFruit) return;

        call.Edit<TripState>(call.Me).Unlocked = true;
        SetOut(call);
    }

    static void SetOut(Call call)
    {
        var returnTime = call.Now + call.Rules.Of<SharingRules>().Trip;
        call.Edit<TripState>(call.Me).ReturnTime = returnTime;
        call.Later(returnTime, new TripEnds());
    }

    /// <summary>
    /// The fruit that has waited longest, else one from the tree of a neighbour, who keeps what was carried there. The first comes from
    /// a neighbour who stays unknown, as the guide says.
    /// </summary>
    static (long Giver, string ItemId, bool Anonymous) Match(Call call)
    {
        var isFirst = !call.Get<TripState>(call.Me).HasTaken;
        var others = call.All<SharedFruit>().Where(fruit => fruit.Owner != call.Me && Blocks.Sees(call, fruit.Owner));
        if (!isFirst && others.MinBy(fruit => fruit.Id, StringComparer.Ordinal) is { } waiting)
        {
            call.Delete(waiting);
            return (waiting.Owner, waiting.ItemId, waiting.Anonymous);
        }

        var neighbour = Neighbours.Pick(call, 1).Single();
        foreach (var carried in call.All<SharedFruit>(call.Me))
        {
            call.Give(neighbour, [new Reward { ItemId = carried.ItemId, Qty = 1 }], Source.Sharing);
            call.Delete(carried);
        }
        return (neighbour, Trees.FruitOf(call, neighbour),
            isFirst || call.Random.NextDouble() < call.Rules.Of<SharingRules>().AnonymousChance);
    }

    static IEnumerable<OwnedItem> HeldFruit(Call call) =>
        Items.Of(call, call.Me, ItemCategory.PelorinFruit).Where(fruit => fruit.Stock > 0);
}
