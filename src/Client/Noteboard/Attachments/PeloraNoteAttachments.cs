/*
 * Mirrors a draft's items as cells and keeps the toggle in step with the draft's flag. Bind sets
 * up the subscriptions, and Show then brings the cells in line with each list that the draft gives
 * out. A tap on delete doesn't touch the cells: it goes to the draft's Detach, and the view
 * follows once the draft's list changes.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto.Master;

/// <summary>The items of a draft, each with a button to take it off, the cell that adds more, and the item-name switch.</summary>
public sealed class PeloraNoteAttachments : Component
{
    [FromTemplate] PeloraNoteItemCell itemTemplate = null!;
    [FromTemplate] Q7Button addItemButton = null!;
    [FromTemplate] Q7Toggle toggleSetItemName = null!;
    [FromTemplate] Label countText = null!;

    /// <summary>Shown while nothing is attached.</summary>
    [FromTemplate] Node hint = null!;

    readonly Dictionary<PeloraNoteItemInfo, PeloraNoteItemCell> cells = [];
    readonly Signal<ClientItemMst> selectItemDetail = new();

    public Observable<Unit> SelectItemSubject => addItemButton.Clicked;
    public Observable<ClientItemMst> SelectItemDetailSubject => selectItemDetail;

    public void Bind(AbstractPeloraNoteDraftData draft)
    {
        // Set without notifying, or the change would be written straight back to the draft that it
        // came from.
        draft.IsSetItemName.Subscribe(toggleSetItemName.SetIsOnWithoutNotify).AddTo(this);
        toggleSetItemName.Changed.Subscribe(isOn => draft.IsSetItemName.Value = isOn).AddTo(this);
        draft.Items.Subscribe(items => Show(items, draft)).AddTo(this);
    }

    void Show(IReadOnlyList<PeloraNoteItemInfo> items, AbstractPeloraNoteDraftData draft)
    {
        // ToList finishes the comparison first, so that the loop doesn't remove from the
        // dictionary while reading it.
        foreach (var gone in cells.Keys.Except(items).ToList())
        {
            cells[gone].Node.Destroy();
            cells.Remove(gone);
        }
        foreach (var (index, item) in items.Index())
        {
            if (!cells.TryGetValue(item, out var cell)) cells[item] = cell = CreateCell(item, draft);
            // Kept cells move too: if B leaves A, B, C, the cell of C goes from index 2 to 1. The
            // indexes from 0 keep the cells ahead of the add button, which has the same parent.
            cell.Node.Index = index;
        }
        addItemButton.Node.Active = items.Count < PeloraNoteDefine.SetItemMax;
        hint.Active = items.Count == 0;
        countText.Text = $"{items.Count} / {PeloraNoteDefine.SetItemMax}";
    }

    PeloraNoteItemCell CreateCell(PeloraNoteItemInfo item, AbstractPeloraNoteDraftData draft)
    {
        var cell = itemTemplate.Spawn(addItemButton.Node.Parent!);
        cell.Setup(item.ItemMst, _ => selectItemDetail.Raise(item.ItemMst));
        cell.SetActiveItemExchangeFrame(item.ExchangeItemType);
        cell.SelectDeleteSubject.Subscribe(draft.Detach).AddTo(cell);
        return cell;
    }
}
