/*
 * Numbers the items of each VIP gift, checks them against the room on the client's screens and
 * enters the collected ones in the obtain route. Complete also looks up the gift's story.
 */
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master.Kinds;

/// <summary>The VIP gifts. Their schedules take the months in turn.</summary>
sealed class VipGiftKind() : ContentKind<VipGift>("vip/*/gift.json")
{
    /// <summary>What the client's screens have room for.</summary>
    const int MostItems = 6, MostPicks = 3;

    protected override void Complete(MessageFile<VipGift> file, Sources sources)
    {
        sources.Named<StoryMasterData>(file.Message.StoryId, file);
        // DistId is the item's place in the file, counted from 1, so reordering the items changes
        // it.
        foreach (var (index, item) in file.Message.Items.Index()) item.DistId = index + 1;
    }

    protected override IEnumerable<ContentException> Faults(MessageFile<VipGift> file, Sources sources)
    {
        var gift = file.Message;
        if (gift.Items.Count > MostItems) yield return file.Fault("items", $"the screens show {MostItems} items at most");
        // With two items the player may pick 2 at most, despite MostPicks. Without items the limit
        // is 0, so every number fails.
        if (gift.MaxSelectNum < 1 || gift.MaxSelectNum > Math.Min(MostPicks, gift.Items.Count))
            yield return file.Fault("max_select_num", $"the player picks 1 to {MostPicks} of the items");
        // The pattern wants exactly one distinct quantity, above 0. A missing reward counts as 0,
        // and an empty gift has no quantity at all, so both fail.
        if (gift.Items.Select(item => item.Reward?.Qty ?? 0).Distinct().ToList() is not [> 0])
            yield return file.Fault("items", "all items come in the same number");
    }

    protected override void Publish(IReadOnlyList<VipGift> entries, Sources sources) => sources.AddToRoute("vip", "VIP特典",
        entries.SelectMany(gift => gift.Items, (_, item) => item.Reward.ItemId).Where(EventGoods.IsCollected));
}
