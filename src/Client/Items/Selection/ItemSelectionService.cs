/*
 * Keeps two lists, the selection a screen began with and the present one. SetSelectionList fills
 * both alike, picking and removing touch only the second, and the remaining methods work out the
 * difference. Picking goes by item id alone, while the comparison uses the equality of
 * SelectItemData, which includes the side of the exchange.
 */
namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Proto;

/// <summary>What is picked on a screen, beside what was when it opened. The screen itself keeps to the greatest number.</summary>
public sealed class ItemSelectionService
{
    readonly PeloraNoteExchangeItemType exchangeItemType;
    readonly List<SelectItemData> registeredItems = [], selectItems = [];

    public ItemSelectionService(
        int maxSelectItemCount, PeloraNoteExchangeItemType exchangeItemType = PeloraNoteExchangeItemType.All,
        IEnumerable<SelectItemData>? defaultItems = null)
    {
        MaxSelectItemCount = maxSelectItemCount;
        this.exchangeItemType = exchangeItemType;
        SetSelectionList(defaultItems ?? []);
    }

    public int MaxSelectItemCount { get; }
    public IReadOnlyList<SelectItemData> RegisteredItems => registeredItems;

    /// <summary>In the order in which they were picked.</summary>
    public IReadOnlyList<SelectItemData> SelectItems => selectItems;

    public int GetRegisteredItemCount() => registeredItems.Count;

    public int GetSelectItemCount() => selectItems.Count;

    public void SetSelectionList(IEnumerable<SelectItemData> items)
    {
        // Copied before the reset, since the caller may pass SelectItems itself, which the reset
        // would empty.
        var fresh = items.Select(item => item with { IsChanged = false }).ToList();
        ResetSelectionList();
        registeredItems.AddRange(fresh);
        selectItems.AddRange(fresh);
    }

    public void SetSelectionList(string[]? itemIds) => SetSelectionList((itemIds ?? []).Select(id => new SelectItemData(id)));

    public void AddSelectItem(string itemId)
    {
        // An id is added once, whichever side it was registered for.
        if (!IsSelectedItem(itemId)) selectItems.Add(new(itemId, exchangeItemType, IsChanged: true));
    }

    public void RemoveSelectItem(string itemId)
    {
        var at = selectItems.FindIndex(item => item.ItemId == itemId);
        if (at >= 0) selectItems.RemoveAt(at);
    }

    public void ToggleSelectItem(string itemId)
    {
        if (IsSelectedItem(itemId)) RemoveSelectItem(itemId);
        else AddSelectItem(itemId);
    }

    public bool IsSelectedItem(string itemId) => selectItems.Exists(item => item.ItemId == itemId);

    /// <summary>
    /// Leaves the registered items, so each of them then counts as deselected; ResetSelectionList
    /// empties both lists and leaves no difference.
    /// </summary>
    public void ClearSelectItem() => selectItems.Clear();

    public void ResetSelectionList()
    {
        registeredItems.Clear();
        selectItems.Clear();
    }

    /// <summary>
    /// With A and B registered and B and C selected, this gives A, while GetAddedSelectItems gives
    /// C.
    /// </summary>
    public List<string> GetDeselectItemIds() => [.. registeredItems.Where(item => !selectItems.Contains(item)).Select(item => item.ItemId)];

    public IEnumerable<SelectItemData> GetAddedSelectItems() => selectItems.Where(item => !registeredItems.Contains(item));

    /// <summary>
    /// A, B picked again as B, A is a change only if order counts. Without order, equal counts and
    /// nothing added mean the same items, provided neither list holds duplicates.
    /// </summary>
    public bool IsChangedSelection(bool isCompareOrder) =>
        isCompareOrder
            ? !selectItems.SequenceEqual(registeredItems)
            : selectItems.Count != registeredItems.Count || GetAddedSelectItems().Any();
}
