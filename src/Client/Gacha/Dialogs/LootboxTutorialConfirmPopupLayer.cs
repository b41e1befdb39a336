/*
 * Adds a row with picture and quantity for the first item of each reward, and reports a click
 * through onConfirm.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.Master;

/// <summary>Lists the tutorial's draw before the player keeps it. The owner closes it after a confirmation.</summary>
[Screen(SubLayerType.LootboxTutorialConfirmPopup, LayerType.Middle, LayerStyle.Popup)]
public sealed class LootboxTutorialConfirmPopupLayer : AbstractSubLayer
{
    [FromTemplate] ItemSummary itemTemplate = null!;
    [FromTemplate] Q7Button btnConfirm = null!;

    public void Setup(IEnumerable<GachaReward> rewards, Func<string, ClientItemMst?> getMaster, Action onConfirm)
    {
        // Take(1) also passes over a reward whose ItemList is empty, where First would throw.
        foreach (var item in rewards.SelectMany(reward => reward.ItemList.Take(1)))
        {
            // An item without master data gets no row; the others are still listed.
            if (getMaster(item.ItemId) is not { } master) continue;

            var slot = itemTemplate.Spawn(itemTemplate.Node.Parent);
            slot.Show(master, Size.X88, note: $"{item.Qty}個");
        }
        btnConfirm.Clicked.Subscribe(_ => onConfirm()).AddTo(this);
    }
}
