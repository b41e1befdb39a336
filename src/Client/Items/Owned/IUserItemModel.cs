namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The player's own items. Every grant and every spending that the server reports goes through <c>Upsert</c>.</summary>
public interface IUserItemModel
{
    IEnumerable<UserItem> AllItems { get; }
    IEnumerable<UserItem> CloakItems { get; }
    ReadOnlyReactiveProperty<int> CloakItemCount { get; }

    /// <summary>Hears of every changed record.</summary>
    Observable<UserItem> AddSubject { get; }

    /// <summary>When the player last got something of the category; the latest time of all when that isn't known.</summary>
    long GetLatestUpdateTime(ItemCategory category);

    UserItem? GetOrDefault(string itemId);

    /// <summary>-1 for an item never held.</summary>
    int HavingCount(string itemId);

    /// <summary>There is enough of the tree's fruit for its badge, which the player hasn't made yet.</summary>
    bool CanMakeBadge(TreeMasterItem tree);

    Task ForceLoadAsync();
    Task ForceLoadAsync(ItemCategory[] categories);

    UserItemData Upsert(string id, int amount, bool keepUpdateTime = false);
    UserItemData[] Upsert(IEnumerable<UpsertItemData> data);
    UserItemData[] Upsert(IEnumerable<Reward> gains);

    /// <summary>For a currency that came with a bonus.</summary>
    UserItemData UpsertVozi(string id, int amount, int bonus);

    /// <summary>Puts owned items into the cloak storage, or takes them out.</summary>
    Task UpdateItemCloak(IEnumerable<string> idList, bool isInsideCloak);
}
