/*
 * Pairs a master record with an optional owned item, so masters alone sort too.
 */
namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public sealed class SimpleSortingItem : ISortingItem
{
    public ClientItemMst? Master { get; set; }
    public UserItem? Item { get; set; }
    public bool IsLocked { get; set; }
    public bool IsFavorite { get; set; }
}
