/*
 * Shows the screen of a pass and turns its buttons into purchases, restores and web pages.
 * OpenSubscriptionLayerAsync picks the screen, fills it and wires it once; the subscriptions end
 * with the layer. A restore ends in BuyCompleteAsync, as a purchase does, so its goods are booked
 * and shown alike.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Platform;

// The passes: their screens, buying and restoring.
partial class VoziShopHandler
{
    static readonly SubLayerType[] PassScreens = [SubLayerType.VoziPassLayer, SubLayerType.VoziPassWeeklyLayer];

    async Task OpenSubscriptionLayerAsync(SubscriptionItem item)
    {
        var key = PlatformStoreTerms.IsWeeklyPass(item.Details.ProductId) ? SubLayerType.VoziPassWeeklyLayer : SubLayerType.VoziPassLayer;
        var layer = await OpenAsync<VoziPassLayer>(LayerType.Middle, key);
        // OpenAsync can hand back a screen that is already wired, and a second set of
        // subscriptions would make one tap buy twice. This must be read before Setup.
        var isWired = layer.Item is not null;
        layer.Setup(item);
        if (isWired) return;

        layer.BuyObservable.Subscribe(pass =>
            BuyProduct(pass.ProductInfo.ProductInfo, pass.ProductInfo.Price, playReward: true, needCheckAge: false)).AddTo(layer);
        layer.RestoreObservable.SubscribeFlow(RestoreSubscriptionAsync).AddTo(layer);
        layer.FaqObservable.Subscribe(_ => Device.OpenUrl(ExternalUrl.GetURL(ExternalUrlPage.SubscriptionFaq))).AddTo(layer);
        layer.OpenWebObservable.Subscribe(OpenPage).AddTo(layer);

        var account = UserModel.Account;
        // Item is read at each change, so a reused screen shows the status of its latest pass.
        account.HasActiveSubscription.Subscribe(_ => layer.RefreshStatus(account.IsSubscribedSubscription(layer.Item!.Details.ProductId))).AddTo(layer);
    }

    async Task RestoreSubscriptionAsync(ProductInfoV2 product)
    {
        PurchaseResult? result;
        // The block ends before the popup, so the loading indicator is released by then.
        using (await LayerHandler.HoldLoadingAsync())
            result = await VoziShopModel.RestoreSubscriptionAsync(UserModel.Account.Mid, product).WaitAsync(Gone);

        if (result is null)
        {
            await NotifyAsync(title: "", "リストアに失敗しました", layer: LayerType.Front, face: PopupFace.Worried);
            return;
        }

        Service.Header.AddToast("リストアしました。");
        await BuyCompleteAsync(playReward: true, result);
    }
}
