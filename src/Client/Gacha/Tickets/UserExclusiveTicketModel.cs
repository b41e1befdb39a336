/*
 * Keeps a count and a shop for each exclusive ticket, keyed by item id. Entries are made on first
 * request, so a view can follow a ticket before the server has mentioned it.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.Gacha;

public sealed class UserExclusiveTicketModel : IUserExclusiveTicketModel
{
    readonly OrderedDictionary<string, Item> itemDict = [];

    public bool Dirty { get; private set; } = true;

    public ReadOnlyReactiveProperty<int> GetCountProperty(string itemId) => Get(itemId).Quantity;

    /// <summary>
    /// Entries made before a load have an empty ShopId, so an empty argument would match them; it
    /// gives null instead.
    /// </summary>
    public string? GetTicketId(string shopId) =>
        shopId == "" ? null : itemDict.Where(item => item.Value.ShopId == shopId).Select(item => item.Key).FirstOrDefault();

    public void Reset()
    {
        itemDict.Clear();
        Dirty = true;
    }

    public void Update(ExclusiveTicketInfo? info)
    {
        // A reply without a ticket also counts as an answer and clears the mark.
        Dirty = false;
        if (info?.Ticket is not { ItemId: not "" } ticket) return;

        var item = Get(ticket.ItemId);
        item.ShopId = info.ShopId;
        item.Quantity.Value = ticket.Quantity;
    }

    public void Add(string itemId, int quantity) => Get(itemId).Quantity.Value += quantity;

    /// <summary>
    /// Later updates change this same entry's Quantity, which is how early followers hear of them.
    /// </summary>
    Item Get(string itemId)
    {
        if (!itemDict.TryGetValue(itemId, out var item)) itemDict.Add(itemId, item = new());
        return item;
    }

    sealed class Item
    {
        public Property<int> Quantity { get; } = new(0);
        public string ShopId { get; set; } = "";
    }
}
