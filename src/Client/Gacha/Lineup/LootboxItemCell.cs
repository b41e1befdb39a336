namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>The small cell of stores' lineups, with frames for what is owned and what is tried on.</summary>
public sealed class LootboxItemCell : ItemCell
{
    [FromTemplate] Node selectFrame = null!;
    [FromTemplate] Node getFrame = null!;

    Action<int, string>? onSelect;
    Func<int, string, bool>? isEquipped;
    int id;

    public bool IsDisplayedGet => getFrame.Active;

    public void SetDelegate(Action<int, string>? onSelect, Func<int, string, bool>? isEquipped)
    {
        this.onSelect = onSelect;
        this.isEquipped = isEquipped;
    }

    /// <param name="id">Is reported with the item.</param>
    public void Setup(int id, string itemId, ItemCategory category, ItemRarity rarity, IReadOnlyList<ItemAttribute>? attributes, int stock)
    {
        this.id = id;
        Setup(itemId, category, rarity, attributes);
        getFrame.Active = stock > 0;
        UpdateSelect();
    }

    public void UpdateSelect()
    {
        if (isEquipped != null) selectFrame.Active = isEquipped(id, CurrentItemId);
    }

    public override void OnSelect() => onSelect?.Invoke(id, CurrentItemId);
}
