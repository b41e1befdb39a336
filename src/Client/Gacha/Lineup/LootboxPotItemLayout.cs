/*
 * Feeds a lineup's entries to the grid of its base class and gives each new cell the means to look
 * up its entry, report a tap and mark what is worn.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Dressup;

/// <summary>A scrolling grid of a lineup's room items.</summary>
public sealed class LootboxPotItemLayout : AbstractClosetLayout<DisplayItems, LootboxPotItemLayoutCell>
{
    Action<int, string>? onSelectItem;
    Func<int, string, bool>? isEquipped;

    public void Setup(IReadOnlyList<DisplayItems> source, Action<int, string> onSelectItem, Func<int, string, bool> isEquipped)
    {
        // Set before Setup(source), since OnCreateCell hands these fields to the cells.
        this.onSelectItem = onSelectItem;
        this.isEquipped = isEquipped;
        Setup(source);
    }

    public void UpdateSelect()
    {
        foreach (var cell in Cells) cell.UpdateSelect();
    }

    protected override void OnCreateCell(LootboxPotItemLayoutCell cell) => cell.Initialize(GetElement, onSelectItem, isEquipped);
}
