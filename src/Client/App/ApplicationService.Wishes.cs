/*
 * Answers the wishlist's events with toasts and quest checks, and opens the layer in which the
 * player deletes a wish or turns a desire into one. FollowWishes subscribes once, from the
 * constructor; its handlers rely on Header and QuestNotice, which are set by then, and stay
 * subscribed until Dispose releases the shared bag.
 */
namespace Varnel.Ostrel;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;

public sealed partial class ApplicationService
{
    IUserWishlistModel Wishlist => handlers.UserModel.Wishlist;

    /// <summary>Tells what has become of wishes and favourites, wherever the player has changed them.</summary>
    void FollowWishes()
    {
        Wishlist.UpdateWishObservable.Subscribe(type => Header.AddToast(type switch
        {
            WishType.Wish => "欲しいものに追加されました",
            WishType.None => "欲しいものから削除しました",
            _ => "",
        }, ToastTag.WishList)).AddTo(ref subscriptions);
        Wishlist.UpdateFavoriteObservable
            .Subscribe(isFavorite => Header.AddToast(isFavorite ? "お気に入りに追加しました" : "お気に入りから削除しました", ToastTag.FavoriteList))
            .AddTo(ref subscriptions);
        // Both streams become a bool that is true for an addition, so removals never reach the
        // quest check.
        Wishlist.UpdateWishObservable.Select(type => type == WishType.Wish).Merge(Wishlist.UpdateFavoriteObservable)
            .Where(isAdded => isAdded)
            .Subscribe(_ => QuestNotice.CheckProgress())
            .AddTo(ref subscriptions);
        Wishlist.OpenChangeWishObservable.Subscribe(itemId => OpenChangeWishAsync(itemId).Forget()).AddTo(ref subscriptions);
    }

    async Task OpenChangeWishAsync(string itemId)
    {
        var layer = await handlers.LayerHandler.OpenAsync<InventoryChangeWishStateLayer>();
        layer.DeleteWishObservable.SubscribeFlow(() => ChangeAsync(isToWish: false)).AddTo(layer);
        layer.ChangeDesireToWishObservable.SubscribeFlow(() => ChangeAsync(isToWish: true)).AddTo(layer);

        async Task ChangeAsync(bool isToWish)
        {
            layer.Close();
            // DeselectDesire runs for both buttons; the toast needs its success and the change to
            // a wish.
            if (await Wishlist.DeselectDesire(itemId, isToWish) && isToWish) Header.AddToast("欲しいものに変更しました", ToastTag.WishList);
        }
    }
}
