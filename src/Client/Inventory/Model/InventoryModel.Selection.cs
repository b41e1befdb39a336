namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>What the player has picked: for whoever opened the inventory, for the cloak, or to recycle.</summary>
public sealed partial class InventoryModel
{
    readonly OrderedDictionary<string, int> recycleItems = [];
    readonly Property<int> recycleItemCount = new(0), recycleTotalCount = new(0), recycleZorido = new(0);
    IEnumerable<UserItem> fleaMarketUserItems = [];

    public ItemSelectionService Selection { get; set; } = new(maxSelectItemCount: 0);

    /// <summary>Several items are picked by check marks, and applied together.</summary>
    public bool IsContinuousSelect { get; set; }

    public bool IsSelectionFull => Selection.GetSelectItemCount() >= Selection.MaxSelectItemCount;

    /// <summary>The copies to recycle of each item, in the order of picking.</summary>
    public IReadOnlyDictionary<string, int> RecycleItems => recycleItems;

    public ReadOnlyReactiveProperty<int> RecycleItemCount => recycleItemCount;
    public ReadOnlyReactiveProperty<int> RecycleTotalCount => recycleTotalCount;
    public ReadOnlyReactiveProperty<int> RecycleZorido => recycleZorido;

    public static string GetCloakInToastMessage(CellItemData cell) => cell.Master.Category switch
    {
        ItemCategory.Pot => "配置中のアイテムは選択できません",
        ItemCategory.Fashion or ItemCategory.PelorinPerfume => "着用中のアイテムは選択できません",
        _ => "",
    };

    /// <summary>Picks an item or drops it. False when it can't be picked, because the selection is full.</summary>
    public bool ToggleSelect(string itemId)
    {
        if (Selection.IsSelectedItem(itemId)) Selection.RemoveSelectItem(itemId);
        else if (IsSelectionFull) return false;
        else Selection.AddSelectItem(itemId);
        return true;
    }

    public void ResetContinuousSelect()
    {
        IsContinuousSelect = false;
        Selection = new(maxSelectItemCount: 0);
    }

    /// <summary>An item that is picked already keeps its amount.</summary>
    public void AddRecycleItem(string itemId)
    {
        if (recycleItems.TryAdd(itemId, 1)) UpdateRecycleProperty();
    }

    public void RemoveRecycleItem(string itemId)
    {
        if (recycleItems.Remove(itemId)) UpdateRecycleProperty();
    }

    public void SetRecycleAmount(string itemId, int amount)
    {
        if (!recycleItems.ContainsKey(itemId)) return;

        recycleItems[itemId] = Math.Max(1, amount);
        UpdateRecycleProperty();
    }

    public void ClearRecycleItem()
    {
        recycleItems.Clear();
        UpdateRecycleProperty();
    }

    /// <summary>One copy always stays, and so does every copy in use.</summary>
    public int GetMaxRecycleAmount(string itemId) => userModel.OwnItem.HavingCount(itemId) - Math.Max(1, CountInUse(itemId));

    public void UpdateFleaMarketUserItems(IEnumerable<UserItem> records) => fleaMarketUserItems = records;

    /// <summary>Ids of which the player has no record are left out.</summary>
    public void UpdateFleaMarketUserItems(IEnumerable<string> ids) =>
        fleaMarketUserItems = ids.Select(userModel.OwnItem.GetOrDefault).OfType<UserItem>();

    PeloraNoteExchangeItemType SideOf(string itemId) =>
        Selection.SelectItems.FirstOrDefault(picked => picked.ItemId == itemId)?.ExchangeItemType ?? PeloraNoteExchangeItemType.All;

    void UpdateRecycleProperty()
    {
        recycleItemCount.Value = recycleItems.Count;
        recycleTotalCount.Value = recycleItems.Values.Sum();
        recycleZorido.Value =
            recycleItems.Sum(row => row.Value * masterHandler.Setting.GetRecycleZorido(masterHandler.Item.GetOrDefault(row.Key)));
    }
}
