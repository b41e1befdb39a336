namespace Varnel.Ostrel.Server.Stores;

using Varnel.Ostrel.Server.World;

/// <summary>What one run of a store or bag shop has sold: to a player, or out of the stock to everybody if the world owns it.</summary>
public sealed class StoreSales : Document
{
    /// <summary>By product or bag.</summary>
    public Dictionary<string, int> Units { get; set; } = [];

    public int Of(string productId) => Units.GetValueOrDefault(productId);

    public void Add(string productId, int units) => Units[productId] = Of(productId) + units;
}
