namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto.Master;

/// <summary>A row of the recycle screen: how many copies of an item go, and how many may.</summary>
public sealed record RecycleItemData(ClientItemMst Master, int Max, int ZoridoPerItem)
{
    public const int Min = 1;

    public int Amount { get; set; }
}
