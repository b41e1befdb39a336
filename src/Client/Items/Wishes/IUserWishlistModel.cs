namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Proto;

/// <summary>
/// Wishes, favourites and locked items. A change shows at once and is taken back when the server refuses it.
/// Wishes and favourites of hair parts belong to their set, locks to each item itself.
/// </summary>
public interface IUserWishlistModel
{
    IReadOnlyList<ItemInfo> WishList { get; }
    IReadOnlyList<ItemInfo> DesireList { get; }
    ReadOnlyReactiveProperty<int> WishlistCount { get; }
    ReadOnlyReactiveProperty<int> DesireListCount { get; }

    /// <summary>Tell of each change that the server has accepted.</summary>
    Observable<WishType> UpdateWishObservable { get; }
    Observable<bool> UpdateFavoriteObservable { get; }

    /// <summary>Asks what to do with a desired item whose wish was tapped.</summary>
    Observable<string> OpenChangeWishObservable { get; }

    ReadOnlyReactiveProperty<bool> GetFavoriteItemProperty(string itemId);
    ReadOnlyReactiveProperty<WishType> GetWishedProperty(string itemId);
    ReadOnlyReactiveProperty<bool> GetItemLockProperty(string itemId);

    /// <summary>The values of this moment, for long lists that follow none of them.</summary>
    bool IsFavorite(string itemId);
    bool IsLocked(string itemId);

    void ToggleFavorite(string itemId);
    void ToggleWish(string itemId);
    void ToggleItemLock(string itemId);

    /// <summary>
    /// Changes the mark on this device only, until <see cref="UpdateDesireAsync"/> or <see cref="UndoWishPropertyTable"/>.
    /// </summary>
    void ToggleDesire(string itemId);

    /// <summary>Makes a desired item a plain wish, or none. False if the server refuses.</summary>
    Task<bool> DeselectDesire(string itemId, bool isToWish);

    void UndoWishPropertyTable();
    Task<bool> UpdateDesireAsync(IEnumerable<string>? registItemId, IEnumerable<string>? deselectItemIds);
}
