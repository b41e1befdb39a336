/*
 * Stores items by id next to a separate set of picked ids; the two are filled independently, so an
 * id can be selected without its item being held.
 */
namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Proto;

/// <summary>Another player's items on one screen, and those picked there.</summary>
public sealed class UserItemModelEntity
{
    readonly OrderedDictionary<string, UserItem> ownItems = [];
    readonly HashSet<string> selectedItems = [];

    public IEnumerable<UserItem> AllItems => ownItems.Values;

    public void Reset()
    {
        ownItems.Clear();
        selectedItems.Clear();
    }

    /// <summary>
    /// Adds or replaces by id and removes nothing, so earlier items stay until Reset.
    /// </summary>
    public void UpdateItems(IEnumerable<UserItem> items)
    {
        foreach (var item in items) ownItems[item.Id] = item;
    }

    /// <summary>
    /// Replaces the former selection instead of adding to it.
    /// </summary>
    public void UpdateSelectedItems(IEnumerable<string> itemIds)
    {
        selectedItems.Clear();
        selectedItems.UnionWith(itemIds);
    }

    public UserItem? GetOrDefault(string itemId) => ownItems.GetValueOrDefault(itemId);

    public int HavingCount(string itemId) => GetOrDefault(itemId)?.Stock ?? -1;

    public bool IsItemSelected(string itemId) => selectedItems.Contains(itemId);
}
