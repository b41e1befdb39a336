namespace Varnel.Ostrel.Server.Money;

using Varnel.Ostrel.Server.World;

/// <summary>What the stand-in store signs its receipts with. It is made with the first order and never leaves the server.</summary>
public sealed class StoreKey : Document
{
    public byte[] Secret { get; set; } = [];
}
