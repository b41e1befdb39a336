namespace Varnel.Ostrel.Server.Player;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Reads players' bags.</summary>
public static class Items
{
    /// <summary>All items of a category that a player has or once had.</summary>
    public static IEnumerable<OwnedItem> Of(Call call, long player, ItemCategory category) =>
        call.All<OwnedItem>(player).Where(item => call.Content.Items.GetValueOrDefault(item.Id)?.Category == category);

    /// <summary>One list for each category asked, since a client keeps asking for one that is left out.</summary>
    public static UserItemListReply List(Call call, long player, IEnumerable<UserItemSearch> searches) => new()
    {
        List =
        {
            searches.Select(search => new UserItemList
            {
                Category = search.Category,
                ItemList =
                {
                    Of(call, player, search.Category)
                        .Where(item => search.TypeList.Count == 0 || search.TypeList.Contains(call.Item(item.Id).Type))
                        .OrderBy(item => item.CreatedAt).ThenBy(item => item.Id, StringComparer.Ordinal)
                        .Select(Describe),
                },
            }),
        },
    };

    /// <summary>An item with the number of copies that the acting player has.</summary>
    public static ItemIdAndQuantity Held(Call call, string itemId) => new() { ItemId = itemId, Quantity = call.StockOf(itemId) };

    static UserItem Describe(OwnedItem item) => new()
    {
        Id = item.Id,
        Stock = item.Stock,
        CreateTime = item.CreatedAt,
        UpdateTime = item.UpdatedAt,
        IsInsideCloak = item.InCloak,
    };
}
