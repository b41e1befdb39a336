namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.PeloraNote;

/// <summary>The text and the items of a page or comment that is being written. Screens show it and write into it.</summary>
public abstract class AbstractPeloraNoteDraftData
{
    /// <summary>The text, with the tags of its inline icons.</summary>
    public ReactiveProperty<string> Comment { get; } = new("");

    /// <summary>Attaching an item also writes its name into the text.</summary>
    public ReactiveProperty<bool> IsSetItemName { get; } = new();

    /// <summary>Each with its one mark, in the order shown.</summary>
    public ReactiveProperty<IReadOnlyList<PeloraNoteItemInfo>> Items { get; } = new([]);

    public IEnumerable<string> ItemIds => Items.Value.Select(item => item.ItemMst.Id);

    public IEnumerable<ExchangeItemInfo> ExchangeItemInfos => Items.Value.Where(item => item.IsSelectedExchangeItemType())
        .Select(item => new ExchangeItemInfo { ItemId = item.ItemMst.Id, Type = item.ExchangeItemType });

    /// <summary>Holds input worth keeping.</summary>
    public virtual bool IsEditing => Comment.Value != "" || IsSetItemName.Value || Items.Value.Count > 0;

    public List<SelectItemData> GetSelectDataList() =>
        [.. Items.Value.Select(item => new SelectItemData(item.ItemMst.Id, item.ExchangeItemType))];

    /// <summary>An item that is attached already moves to the end, with its new mark.</summary>
    public void Attach(PeloraNoteItemInfo item)
    {
        Items.Value = [.. Without(item.ItemMst.Id), item];
        if (IsSetItemName.Value) Comment.Value += $" {item.ItemMst.Name} ";
    }

    public void Detach(string itemId) => Items.Value = [.. Without(itemId)];

    IEnumerable<PeloraNoteItemInfo> Without(string itemId) => Items.Value.Where(item => item.ItemMst.Id != itemId);
}
