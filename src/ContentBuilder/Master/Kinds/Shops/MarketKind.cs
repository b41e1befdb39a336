/*
 * Checks each flea market event for interiors with distinct ids and for stalls that hold at least
 * one item; it derives nothing.
 */
using Varnel.Ostrel.Proto.EventFleaMarket;

namespace ContentBuilder.Master.Kinds;

/// <summary>The flea market's terms and the stalls' interiors.</summary>
sealed class MarketKind() : ContentKind<FleaMarketEventInfo>("market/*/event.json")
{
    protected override IEnumerable<ContentException> Faults(MessageFile<FleaMarketEventInfo> file, Sources sources)
    {
        var interiors = file.Message.InteriorDetailList;
        // No interiors would pass the comparison of counts, 0 against 0, so the empty list is
        // tested separately.
        if (interiors.Count == 0 || interiors.DistinctBy(interior => interior.InteriorId).Count() != interiors.Count)
            yield return file.Fault("interior_detail_list", "there must be interiors, each with an id of its own");
        if (file.Message.MaxItemCount < 1) yield return file.Fault("max_item_count", "a stall must have room for goods");
    }
}
