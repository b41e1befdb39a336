/*
 * Fills a row from an item's master data and an amount, and can also serve as the template from
 * which ShowRewards builds a whole list. Each row built there goes through Setup, with a tap
 * action bound to its own reward.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A list row with an item's cell, name, count and type.</summary>
public sealed class ItemInfoRow : Component
{
    [FromTemplate] ItemCell item = null!;
    [FromTemplate] Q7Button? tapBtn;
    [FromTemplate] Label itemName = null!;
    [FromTemplate] Label? itemCountText;
    [FromTemplate] Q7Image itemType = null!;
    [FromTemplate] ItemTypeSpriteHolder itemTypeHolder = null!;

    Action? onTap;

    public void Setup(ClientItemMst master, int amount, Action? onTap = null)
    {
        this.onTap = onTap;
        var count = master.ToDetailCountString(amount, includeName: false);
        var countIsName = master.IsCountedOutsideInventory();
        // For items counted outside the inventory the count takes the name's place and its own
        // label is hidden. With an amount of 0 such a row shows the plain name and no count.
        itemName.Text = countIsName && amount >= 1 ? count : master.Name;
        itemCountText?.Node.Active = !countIsName;
        itemCountText?.Text = count;
        itemTypeHolder.Show(itemType, master.Type);
        // The cell gets no callback of its own; the row reports taps through tapBtn.
        item.Setup(master.Id, master.Category, master.Rarity, master.Attributes);
    }

    /// <summary>As a template: gives a list new rows, one for each reward that the game knows. False if there is none.</summary>
    public bool ShowRewards(Node list, IEnumerable<Reward> rewards, Func<string, ClientItemMst?> getMaster, Action<Reward> onTap)
    {
        // Clears the rows of an earlier call first, so calling again replaces the list.
        foreach (var old in list.Below<ItemInfoRow>(sleeping: true)) old.Node.Destroy();

        // Ends up as the last row made, or null if no reward was known.
        ItemInfoRow? row = null;
        foreach (var reward in rewards)
        {
            if (getMaster(reward.ItemId) is not { } master) continue;

            row = this.Spawn(list);
            row.Setup(master, reward.Qty, () => onTap(reward));
        }
        // Only the last row loses its dotted line, as nothing follows it.
        row?.Node.Find("common_line_dot")!.Active = false;
        return row != null;
    }

    protected override void OnCreate() => tapBtn?.Clicked.Subscribe(_ => onTap?.Invoke()).AddTo(this);
}
