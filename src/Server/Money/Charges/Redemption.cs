namespace Varnel.Ostrel.Server.Money;

using Varnel.Ostrel.Server.World;

/// <summary>Says that a store's order has been credited. It belongs to the world, under the order's id.</summary>
public sealed class Redemption : Document
{
    /// <summary>Who has got it. A pass moves on to whoever restores it.</summary>
    public long Holder { get; set; }
}
