namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A worn or placed item.</summary>
/// <param name="IdForWish">A part of a hairstyle is wished for and looked up as the whole.</param>
public sealed record WearListItemData(ClientItemMst Master, UserItem Item, string IdForWish, Observable<WishType> Wished, bool IsLocked)
    : ISortingItem
{
    public bool IsFavorite => false;
}
