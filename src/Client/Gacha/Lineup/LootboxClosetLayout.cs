/*
 * Builds the closet's cells from the template that fits single items or pairs, and hands each cell
 * the callbacks from Prepare. UpdateSelect passes a change of selection on to the cells.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Dressup;

/// <summary>The closet's grid of single items, or of pairs.</summary>
public sealed class LootboxClosetLayout : AbstractClosetLayout<DisplayItems, LootboxClosetLayoutItem>
{
    [FromTemplate] LootboxClosetLayoutItem bivarItem = null!;
    [FromTemplate] Node pillars = null!;

    Action<int, string>? onSelectItem;
    Func<int, string, bool>? isEquipped;
    bool isPair;

    protected override LootboxClosetLayoutItem CellTemplate => isPair ? bivarItem : base.CellTemplate;

    /// <summary>Comes before the set-up.</summary>
    public void Prepare(bool isPair, Action<int, string>? onSelectItem, Func<int, string, bool>? isEquipped)
    {
        this.isPair = isPair;
        this.onSelectItem = onSelectItem;
        this.isEquipped = isEquipped;
        pillars.Active = !isPair;
    }

    public void UpdateSelect()
    {
        foreach (var cell in Cells) cell.UpdateSelect();
    }

    /// <summary>
    /// Cells get the callbacks only here, at creation, so a later Prepare doesn't reach those that
    /// exist.
    /// </summary>
    protected override void OnCreateCell(LootboxClosetLayoutItem cell) => cell.Initialize(GetElement, onSelectItem, isEquipped);
}
