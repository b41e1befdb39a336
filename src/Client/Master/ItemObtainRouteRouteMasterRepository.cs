/*
 * Tells which items each way of obtaining them yields, for filtering by route. UpdateMaster
 * replaces the names in Keys and the item sets in routes together.
 */
namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto.Master;

public sealed class ItemObtainRouteRouteMasterRepository : IMasterRepository<ItemObtainRouteDataReply>, IItemObtainRouteHolder
{
    readonly Dictionary<string, Lazy<HashSet<string>>> routes = [];

    public IReadOnlyList<ItemObtainKey> Keys { get; private set; } = [];

    public void UpdateMaster(ItemObtainRouteDataReply reply, long currentTime)
    {
        Clear();
        Keys = [.. reply.List.Select(route => new ItemObtainKey(route.Route, route.Name))];
        // Each set is built only when Containts first asks for its route, which keeps the load
        // short. Of rows with the same route the last one counts here, while Keys lists them all.
        foreach (var route in reply.List) routes[route.Route] = new(() => [.. route.ItemIdList]);
    }

    public void Clear()
    {
        Keys = [];
        routes.Clear();
    }

    public IEnumerable<ItemObtainKey> GetKeys(IEnumerable<string> routeIds)
    {
        var ids = routeIds.ToHashSet();
        foreach (var key in Keys)
            if (ids.Contains(key.RouteId)) yield return key;
    }

    public bool Containts(string routeId, string itemId) => routes.TryGetValue(routeId, out var items) && items.Value.Contains(itemId);
}
