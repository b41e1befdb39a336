/*
 * Carries what a cell shows: ownership as a snapshot, the wish live.
 */
namespace Varnel.Ostrel.Catalog;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.Master;

public sealed record CellItemData(ClientItemMst Master, bool IsOwnItem, ReadOnlyReactiveProperty<WishType> Wished);
