namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Server.World;

/// <summary>The bags bought in one run of a shop: by one player, or as the world's document from the shared stock.</summary>
public sealed class BagSales : Document
{
    /// <summary>By bag.</summary>
    public Dictionary<string, int> Counts { get; set; } = [];
}
