/*
 * Indexes the item table by id and answers lookups of records, of the set a part belongs to and of
 * artwork ids. UpdateMaster rebuilds these indexes together, while the running bonuses arrive
 * separately through UpdateVoziBonusItem. TryGet hands out the stored record; GetOrDefault, and
 * the methods built on it, add a bonus that has not ended.
 */
namespace Varnel.Ostrel.Master;

using System.Diagnostics.CodeAnalysis;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public sealed class ItemMasterRepository : IMasterRepository<ClientItemMstReply>, IItemMasterHolder
{
    /// <summary>In the table's order, which a dictionary keeps while nothing is removed.</summary>
    readonly Dictionary<string, ClientItemMst> itemMaster = [];
    readonly Dictionary<string, string> setItemIdCache = [];
    readonly Dictionary<string, string> reusableItemIdCache = [];

    /// <summary>When the bonus of each item ends. It outlives a load, since it comes with the home's data.</summary>
    readonly Dictionary<string, long> voziBonusItems = [];

    public IReadOnlyCollection<ClientItemMst> Settings => itemMaster.Values;

    public void UpdateMaster(ClientItemMstReply reply, long currentTime)
    {
        Clear();
        // Clear leaves the artwork ids alone, so a new table has to drop them here.
        reusableItemIdCache.Clear();
        itemMaster.EnsureCapacity(reply.ItemList.Count);
        foreach (var item in reply.ItemList)
        {
            itemMaster[item.Id] = item;
            if (item.AssetItemId != "") reusableItemIdCache[item.Id] = item.AssetItemId;
            if (item.SetItemIds.Count == 0) continue;

            // A part listed in several sets belongs to the last of them.
            foreach (var part in item.SetItemIds) setItemIdCache[part] = item.Id;
        }
    }

    public void Clear()
    {
        itemMaster.Clear();
        setItemIdCache.Clear();
    }

    /// <summary>
    /// Replaces all earlier bonuses. Ids not in the item table are dropped, so the table must be
    /// loaded first.
    /// </summary>
    public void UpdateVoziBonusItem(VoziBonusItemInfo info)
    {
        voziBonusItems.Clear();
        foreach (var id in info.VoziBonusItemId)
            if (itemMaster.ContainsKey(id)) voziBonusItems[id] = info.EndTime;
    }

    public bool TryGet(string id, [NotNullWhen(true)] out ClientItemMst? master) => itemMaster.TryGetValue(id, out master);

    public ClientItemMst? GetOrDefault(string id)
    {
        if (!itemMaster.TryGetValue(id, out var master)) return null;
        if (!voziBonusItems.TryGetValue(id, out var end) || TimeUtility.GetCurrentUnixTimestampMillis() >= end) return master;

        // The stored record is shared, so the attribute goes on a copy; otherwise it would outlast
        // the bonus and pile up with each call.
        master = master.Clone();
        master.Attributes.Add(ItemAttribute.VoziBonus);
        return master;
    }

    public ClientItemMst? SetItemGetOrDefault(string id) => setItemIdCache.TryGetValue(id, out var set) ? GetOrDefault(set) : null;

    public ItemType GetItemType(string id) => itemMaster.TryGetValue(id, out var master) ? master.Type : ItemType.None;

    public ItemCategory GetCategory(string id) => itemMaster.TryGetValue(id, out var master) ? master.Category : ItemCategory.None;

    public string GetAlternativeId(string id) => reusableItemIdCache.GetValueOrDefault(id, id);

    public IReadOnlyList<ItemAttribute> GetAttributes(string id) => GetOrDefault(id)?.Attributes as IReadOnlyList<ItemAttribute> ?? [];
}
