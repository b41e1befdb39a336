namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.VipMonth;

/// <summary>The icons of a gift's entries, each in its slot. What is left over of either isn't shown.</summary>
public sealed class VipItemSlots : Component
{
    [FromTemplate] Node[] itemCells = [];
    [FromTemplate] CommonItem itemTemplate = null!;

    /// <param name="onSelect">Gets the tapped entry's id. Without it the icons take no taps.</param>
    public void Setup(IReadOnlyList<VipMonthItemInfo> entries, Func<string, ClientItemMst?> getMaster, Action<int>? onSelect)
    {
        foreach (var (index, slot) in itemCells.Index())
        {
            var entry = entries.ElementAtOrDefault(index);
            var master = entry is null ? null : getMaster(entry.Reward.ItemId);
            slot.Active = master is not null;
            if (master is null) continue;

            var icon = itemTemplate.Spawn(slot);
            icon.Name = $"gift-{entry!.DistId}";
            icon.Setup(master, onSelect is null ? null : _ => onSelect(entry.DistId), Size.X140);
            icon.SetOptions(ItemShow.Background);
        }
    }

    public CommonItem? Get(int index) => itemCells.ElementAtOrDefault(index)?.Below<CommonItem>(sleeping: true).FirstOrDefault();
}
