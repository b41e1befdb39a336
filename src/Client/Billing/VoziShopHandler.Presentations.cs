/*
 * Plays the shows around a sale one after another, each awaited before the next. BuyCompleteAsync
 * calls PlayRewardAnimAsync once the goods are booked, so nothing here changes what the player
 * owns. Gauge and cheer draw the avatar through a renderer, which the method that made it releases
 * after they are done. Limited offers use the cheer screen as their backdrop, and an accepted one
 * opens the shop.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

// What the avatars show after a purchase, and before a limited offer.
partial class VoziShopHandler
{
    const int ClipPlane = 10;

    /// <summary>Shows tickets, items, the month's gauge with the items that it opens, and the second helping, in this order.</summary>
    public async Task PlayRewardAnimAsync(PurchaseRewards rewards)
    {
        var presenter = Service.ItemGetAnimation;
        VoziPurchaseBonusAnim? gauge = null;
        AvorinRawRenderer? renderer = null;
        try
        {
            await Callbacks.WaitAsync(done => presenter.PlayGet([.. rewards.Tickets, .. rewards.Items], done, canGotoShop: false), Gone);
            // A gauge that was full before this purchase is skipped: with a maximum of 10000, 9000
            // plays and 10000 does not.
            if (rewards.Changed is { } changed && changed.BeforeMonthTotaAmount < changed.MaxAmount)
            {
                gauge = await OpenAsync<VoziPurchaseBonusAnim>();
                renderer = new(orthographicSize: 0, gauge.RenderTextureSize, ClipPlane);
                await gauge.PlayAsync(renderer, UserModel.Fashion.Coordinates, changed, rewards.Steps);
                // With a second helping and no bonus items the gauge stays open until the cheer is
                // there; otherwise it closes here, before what follows.
                if (rewards.BonusItems.Length > 0 || rewards.SecondHelpingItems.Length == 0) await gauge.CloseWait();
                foreach (var item in rewards.BonusItems) await ShowBonusItemAnimAsync(item);
            }
            if (rewards.SecondHelpingItems is not [var surprise, ..]) return;

            var cheer = await OpenAsync<VoziPurchaseSecondHelpingAnim>();
            // A gauge still open is closed by force under the cheer; without one the cheer brings
            // its own transition.
            if (gauge.Live() is { } shown) shown.Close(force: true);
            else cheer.DoTransition();
            // The gauge's renderer, if there is one, serves the cheer too, so one Dispose is
            // enough.
            renderer ??= new(VoziPurchaseSecondHelpingAnim.CameraSize, cheer.RenderTextureSize, ClipPlane);
            await cheer.PlayAsync(UserModel.Fashion.Coordinates, renderer);
            await Callbacks.WaitAsync(done => presenter.PlayGetForSecondHelping(surprise, done), Gone);
            await cheer.CloseWait(force: true);
        }
        finally
        {
            renderer?.Dispose();
        }
    }

    /// <summary>Shows offers in turn. True if one has led the player to the shop; those after it stay unseen.</summary>
    public async Task<bool> OpenLimitedPopupAsync(IReadOnlyList<TriggeredShopInfo> offers)
    {
        if (offers.Count == 0) return false;

        var cheer = await OpenAsync<VoziPurchaseSecondHelpingAnim>();
        cheer.DoTransition();
        using var renderer = new AvorinRawRenderer(VoziPurchaseSecondHelpingAnim.CameraSize, cheer.RenderTextureSize, ClipPlane);
        await cheer.PlayAsync(UserModel.Fashion.Coordinates, renderer);

        var goesToShop = await ViewLimitedPopupAsync(offers);
        await cheer.CloseWait(force: true);
        // Open does not wait, so the caller gets its answer while the shop is still loading.
        if (goesToShop) OpenLimitedPackage();
        return goesToShop;
    }

    async Task<bool> ViewLimitedPopupAsync(IEnumerable<TriggeredShopInfo> offers)
    {
        foreach (var offer in offers)
        {
            var popup = await OpenAsync<RawImagePopup>();
            var accepts = await popup.AnswerAsync<bool>(answer =>
                popup.Setup(offer.ImageUrl, offer.ButtonLabel, () => answer(true), () => answer(false), ignoreBack: true));
            popup.Close();
            if (accepts) return true;
        }
        return false;
    }

    Task ShowBonusItemAnimAsync(UserItemData item) => Callbacks.WaitAsync(done =>
    {
        // An item without master data is shown as a gift.
        if (IsInvitation(item)) Service.ItemGetAnimation.PlayGetForInvitation(item, done);
        else Service.ItemGetAnimation.PlayGetForGift(item, done, canGotoShop: false);
    }, Gone);
}
