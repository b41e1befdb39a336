namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public interface IItemMasterHolder
{
    /// <summary>Every record as stored.</summary>
    IReadOnlyCollection<ClientItemMst> Settings { get; }

    /// <summary>The record as stored, without a running bonus.</summary>
    bool TryGet(string id, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out ClientItemMst? master);

    /// <summary>While a Vozi bonus runs for the item, a new copy that tells so: compare records by id.</summary>
    ClientItemMst? GetOrDefault(string id);

    /// <summary>The set that a part belongs to.</summary>
    ClientItemMst? SetItemGetOrDefault(string id);

    ItemType GetItemType(string id);
    ItemCategory GetCategory(string id);

    /// <summary>The id under which the item's artwork is stored.</summary>
    string GetAlternativeId(string id);

    IReadOnlyList<ItemAttribute> GetAttributes(string id);
}
