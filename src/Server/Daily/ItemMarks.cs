namespace Varnel.Ostrel.Server.Daily;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The items that a player wishes for, has locked or likes best, each list in the order of adding.</summary>
public sealed class ItemMarks : Document
{
    public List<ItemInfo> Wishes { get; set; } = [];
    public List<ItemInfo> Locks { get; set; } = [];
    public List<ItemInfo> Favorites { get; set; } = [];

    public static bool IsLocked(Call call, long player, string itemId) =>
        call.Get<ItemMarks>(player).Locks.Exists(mark => mark.ItemId == itemId);

    public static bool Add(List<ItemInfo> list, string itemId, long now)
    {
        if (list.Exists(mark => mark.ItemId == itemId)) return false;
        list.Add(new ItemInfo { ItemId = itemId, AddAt = now });
        return true;
    }

    public static void Remove(List<ItemInfo> list, string itemId) => list.RemoveAll(mark => mark.ItemId == itemId);
}
