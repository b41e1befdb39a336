/*
 * Handles the money on both sides: buying at another's store, and collecting what the own one has
 * earned. Purchase checks the balance, asks, sends the request and plays a movie or explains the
 * failure. TryClaimRevenue collects under the isClaiming flag and hands the presentation to
 * PresentRevenue, which credits the Vozi even if the player leaves midway. Both play their movie
 * through PlayAnim, whose failures don't stop the flow. Two further popups lead away from a closed
 * store or an insufficient level.
 */
namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;

// Buying at another's store, and the revenue of the own.
partial class FleaMarketScene
{
    static readonly string[] ShoppingBags = ["props/market/shopping_bag_buy", "props/market/shopping_bag_sell"];
    static readonly Vector2 ClosedPictureSize = new(170, 170);

    /// <summary>From the call until its Vozi are in the balance.</summary>
    bool isClaiming;

    bool isClosedPopupShown;

    async Task Purchase(FleaMarketItemInfo listing)
    {
        // A balance equal to the price is enough: for a price of 300, 300 goes on and 299 leads to
        // the offer of more. The purchase ends there even if the player accepts, and has to be
        // started again.
        if (UserModel.Wallet.ChangedVoziInfo.CurrentValue.TotalVozi < listing.Price)
        {
            await OpenBuyVoziPopup();
            return;
        }
        if (!await OpenItemConfirmPopup(listing.ItemId, listing.Price, FleaMarketItemConfirmLayer.Kind.Purchase)) return;

        Service.ItemDetail.Clear();
        var (reply, item) = await model.PurchaseItemAsync(listing).WaitAsync(Left);
        // No reply ends the flow silently. A reply without an item carries a reason, which is
        // shown, and the list is then refreshed as after a success.
        if (reply is null) return;

        if (item is null) await OpenPurchaseFailedPopup(reply.FailureReason);
        else
        {
            await PlayAnim(isPurchase: true);
            await Callbacks.WaitAsync(onFinish => Service.ItemGetAnimation.PlayGet(item, onFinish), Left);
        }
        await RefreshList();
    }

    async Task OpenBuyVoziPopup()
    {
        if (await ConfirmAsync(title: "", "zuが足りません\n購入しますか？")) content.VoziShop.Open(onClose: null);
    }

    Task OpenPurchaseFailedPopup(FleaMarketPurchaseFailureReason reason)
    {
        // Any reason other than sold out is told to the player as a withdrawn listing.
        var isSoldOut = reason == FleaMarketPurchaseFailureReason.PurchaseFailureReasonSoldOut;
        return TellAsync($"購入しようとしたアイテムは<line-height=40>\n{(isSoldOut ? "売り切れました" : "取り下げられました")}");
    }

    /// <summary>True if there was revenue. Its presentation goes on by itself, and ends with a redraw.</summary>
    async Task<bool> TryClaimRevenue()
    {
        if (!model.CanClaimRevenue || isClaiming) return false;

        // Set before the first wait, so that a second call during the claim returns false instead
        // of claiming again.
        isClaiming = true;
        var left = Left;
        // Unlike the other requests, this one isn't cut short by leaving: the reply says what was
        // paid, and PresentRevenue needs it to update the balance.
        if (await model.ClaimRevenueAsync() is { ItemList.Count: > 0 } revenue)
        {
            PresentRevenue(revenue, left).Forget(left);
            await UserModel.Notice.RemoveAsync(NoticeType.FleaMarketSales);
            return true;
        }

        left.ThrowIfCancellationRequested();
        isClaiming = false;
        return false;
    }

    async Task PresentRevenue(FleaMarketClaimRevenueReply revenue, CancellationToken left)
    {
        try
        {
            // Inside the try on purpose: if the player left during the claim, the presentation
            // stops here but the finally block still credits the Vozi.
            left.ThrowIfCancellationRequested();
            // A sale whose item isn't in the master data is left out of the presentation. The
            // credited sum comes from the reply's total, so it doesn't shrink with it.
            var sales = from sale in revenue.ItemList
                        let item = Master.Item.GetOrDefault(sale.ItemId)
                        where item is not null
                        select (new UserItemData(item, amount: 1), sale.Price);
            await (await OpenAsync<FleaMarketRevenueLayer>()).ShowAsync([.. sales]);
            await PlayAnim(isPurchase: false);
            var vozi = new UserItemData(Master.Item.GetOrDefault(Q7Define.VoziItemId), revenue.Vozi);
            await Callbacks.WaitAsync(onFinish => Service.ItemGetAnimation.PlayGetVozi(vozi, onFinish), left);
        }
        finally
        {
            // The server has paid, however much of this the player has seen.
            UserModel.OwnItem.UpsertVozi(Q7Define.VoziItemId, revenue.Vozi, bonus: 0);
            if (!left.IsCancellationRequested) isClaiming = false;
        }

        await RefreshList();
        if (!model.StoreInfo.Purchasable) await TellAsync("1日の販売制限に達したため<line-height=40>\nお店がクローズしました");
    }

    /// <summary>One that fails is logged, and what was to follow it goes on.</summary>
    async Task PlayAnim(bool isPurchase)
    {
        var left = Left;
        FleaMarketAnimLayer? movie = null;
        try
        {
            // Both bags are loaded whichever movie plays, and a load that yields nothing doesn't
            // end the wait with an error.
            await Task.WhenAll(ShoppingBags.Select(bag => AssetLoader.Animation.LoadObject(bag).FirstOrDefaultAsync()));
            var shopper = await AssetLoader.RawImage.LoadAsync(model.GetCurrentInteriorInfo().ShopperUrl).FirstOrDefaultAsync();
            // The loads above don't watch the token, so leaving is checked before a layer is
            // opened.
            left.ThrowIfCancellationRequested();
            movie = await OpenAsync<FleaMarketAnimLayer>();
            await movie.PlayAsync(model.GetCurrentCoordinates(RemovedItemTypes), shopper, isPurchase);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Error($"The market's movie has failed: {failure}");
        }
        finally
        {
            // Still null if something failed before the layer opened.
            movie.Live()?.Close();
        }
        // A failure logged above may have coincided with leaving; this keeps the callers from
        // going on in that case.
        left.ThrowIfCancellationRequested();
    }

    /// <summary>At another's store. The only way on leads to the own one.</summary>
    async Task OpenShopClosedPopup()
    {
        if (isClosedPopupShown) return;

        // Set before the popup is awaited, so that further redraws meanwhile don't open a second
        // one.
        isClosedPopupShown = true;
        var popup = await OpenAsync<ImagePopupLayer>();
        popup.SetImage(ImagePopupSpriteHolder.ImageType.ShopClosed, ClosedPictureSize, needIconBase: false);
        popup.SetupOnlyTitle("お店がクローズしました<line-height=40>\nオープンをお待ちください", "ビヴァルズマルシェへ", GotoFleaMarketScene);
        popup.UpdateOkButtonContent(useText: true);
    }

    async Task OpenLimitedByLevelPopup(int minLevel)
    {
        var backdrop = street.Spawn(LayerHandler.GetLayerCanvasTransform(LayerType.Back));
        // The backdrop isn't a layer of its own, so it is destroyed together with the stay.
        Disposable.Create(backdrop.Destroy).AddTo(stay!);

        var body = $"この機能はLv{minLevel}でつかえるようになります\n「おでかけ」から「きままに」を選んで\nお世話を手伝ってLvをあげてみましょう";
        // The pot scene follows if the offer is declined, in which case no visit is tried, or if
        // the visit doesn't succeed.
        if (!await OfferAsync(body, "きままにへ") || !await content.Visit.RandomVisitAsync()) GotoPotScene();
    }
}
