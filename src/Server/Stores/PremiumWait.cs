namespace Varnel.Ostrel.Server.Stores;

using Varnel.Ostrel.Server.World;

/// <summary>The one store for which a player waits. The wait ends by itself when the store opens.</summary>
public sealed class PremiumWait : Document
{
    public string StoreId { get; set; } = "";
    public long Until { get; set; }

    public string StoreAt(long now) => now < Until ? StoreId : "";
}
