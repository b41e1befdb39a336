/*
 * Builds the camp's page from its draw and checks the challenge and catalog. Complete throws if
 * the draw or page is unusable, so Faults and Publish read both without null checks. Prizes and
 * price are written once, in the draw, and copied to the page from there. Publish collects items
 * from draw, challenge and catalog alike.
 */
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master.Kinds;

/// <summary>The camp, with its draw, its challenge and its catalog.</summary>
sealed class CampKind() : ContentKind<CampEvent>("camps/*/camp.json")
{
    const int Looks = 2;

    protected override void Complete(MessageFile<CampEvent> file, Sources sources)
    {
        var camp = file.Message;
        if (EventGoods.FaultOf(camp.Draw) is { } fault) throw file.Fault("draw", fault);
        if (camp.Page is not { } page) throw file.Fault("page", "the camp needs its page");

        // This appends, so a second run on the same message would list the prizes twice.
        page.GachaItemList.AddRange(camp.Draw.Tiers.Select(tier => tier.Prizes));
        page.TurnNeedTicketCnt = camp.Draw.Price;
        foreach (var look in camp.Looks) sources.Named<Coordinate>(look, file);
        // The id follows the position: in "spring" the first entry is "spring_01". Moving entries
        // in the list therefore changes their ids.
        foreach (var (index, entry) in page.CatalogItemList.Index()) entry.Id = $"{file.Name}_{index + 1:00}";
    }

    protected override IEnumerable<ContentException> Faults(MessageFile<CampEvent> file, Sources sources)
    {
        var page = file.Message.Page;
        // The 0 in front makes the first step need at least 1 ticket. Steps 5, 10, 10 become 0, 5,
        // 10, 10, and the last pair is at fault.
        var steps = page.ChallengeRewardList.Select(step => step.NeedConsumeCnt).Prepend(0).ToList();
        if (file.Message.Looks.Count != Looks) yield return file.Fault("looks", $"the catalog takes {Looks} looks");
        if (page.ExchangeNeedFruitCnt < 1) yield return file.Fault("exchange_need_fruit_cnt", "a ticket takes fruit");
        if (steps.Zip(steps.Skip(1)).Any(pair => pair.First >= pair.Second))
            yield return file.Fault("challenge_reward_list", "each step takes more tickets than the one before");
        if (page.CatalogItemList.Any(entry => entry is not { NeedTicketCnt: > 0, BuyLimit: > 0, Item.Quantity: > 0 }))
            yield return file.Fault("catalog_item_list", "each entry needs a price, a limit and a quantity");
    }

    protected override void Publish(IReadOnlyList<CampEvent> entries, Sources sources) => sources.AddToRoute("camp", "わくわくキャンプ",
        entries.SelectMany(camp => camp.Draw.PrizeIds()
                .Concat(camp.Page.ChallengeRewardList.Select(step => step.Reward.ItemId))
                .Concat(camp.Page.CatalogItemList.Select(entry => entry.Item.ItemId)))
            .Where(EventGoods.IsCollected));
}
