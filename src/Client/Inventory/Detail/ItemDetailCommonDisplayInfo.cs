namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.Master;

/// <summary>What every variant of an item's detail shows.</summary>
/// <param name="ReleaseTime">Local time; the earliest of all when it isn't known.</param>
/// <param name="WishProperty">None for what can't be wished for.</param>
/// <param name="WishCount">All who wish for the item, the player included.</param>
public sealed record ItemDetailCommonDisplayInfo(
    ClientItemMst Master, DateTime ReleaseTime, int Stock, ReadOnlyReactiveProperty<WishType>? WishProperty, int WishCount,
    ReadOnlyReactiveProperty<bool>? ItemLockProperty);
