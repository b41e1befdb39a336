using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master.Kinds;

/// <summary>What the kinds of events share.</summary>
static class EventGoods
{
    const int TopRank = 3;

    /// <summary>It is worn or stands in the room, and so the catalog shows where it comes from.</summary>
    public static bool IsCollected(string itemId) => itemId[^1] is 'F' or 'P';

    public static IEnumerable<string> PrizeIds(this TicketDraw draw) =>
        draw.Tiers.SelectMany(tier => tier.Prizes.ItemList).Select(prize => prize.ItemId);

    /// <summary>Null if nothing is wrong.</summary>
    public static string? FaultOf(TicketDraw? draw) => draw switch
    {
        null or { Tiers.Count: 0 } => "there is nothing to win",
        { Price: < 1 } or { TreeActionsPerTicket: < 1 } => "a turn takes tickets, and a ticket takes work on a tree",
        _ when draw.Tiers.Any(tier => tier is not { Weight: > 0, Prizes: { Rank: >= 1 and <= TopRank, ItemList.Count: > 0 } }) =>
            $"each tier needs a weight, prizes and a rank from 1 to {TopRank}",
        _ => null,
    };
}
