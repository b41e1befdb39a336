namespace Varnel.Ostrel.Master;

public interface IItemObtainRouteHolder
{
    IReadOnlyList<ItemObtainKey> Keys { get; }

    /// <summary>The keys of these routes, in the table's order.</summary>
    IEnumerable<ItemObtainKey> GetKeys(IEnumerable<string> routeIds);

    bool Containts(string routeId, string itemId);
}
