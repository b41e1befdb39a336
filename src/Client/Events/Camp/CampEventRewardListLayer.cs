/*
 * Builds a block for each rank by spawning templates, with a row for each prize whose tap goes to
 * onSelect.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;

/// <summary>What the cooking can bring, a block for each rank.</summary>
[Screen(SubLayerType.CampEventRewardListLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class CampEventRewardListLayer : AbstractSubLayer
{
    [FromTemplate] Node blockRoot = null!, blockTemplate = null!, starTemplate = null!;
    [FromTemplate] ItemInfoRow rowTemplate = null!;

    public void Setup(IEnumerable<(int Rank, List<ItemAmount> Prizes)> tiers, Action<ItemAmount> onSelect)
    {
        // Without this a second Setup would add its blocks below the first ones.
        blockRoot.RemoveChildren();
        foreach (var (rank, prizes) in tiers)
        {
            var block = blockTemplate.Spawn(blockRoot);
            var stars = block.Find("common_item_thumb_bg_r16/icon_star_root");
            // The stars are the rank itself: rank 3 spawns three.
            for (var i = 0; i < rank; i++) starTemplate.Spawn(stars);
            foreach (var (index, prize) in prizes.Index())
            {
                var row = rowTemplate.Spawn(block);
                row.Setup(prize.Master, prize.Amount, () => onSelect(prize));
                // The line parts a row from the next, so the last prize has none.
                row.Node.Find("common_line_dot")!.Active = index < prizes.Count - 1;
            }
        }
    }
}
