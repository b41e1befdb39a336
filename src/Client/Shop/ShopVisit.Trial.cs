/*
 * Takes the player from the trial's offer to a decision on its result. A fresh draw from
 * OnLotteryTrial7Gacha and an earlier reply passed to ResumeTrial both end in
 * TrialGachaAnimFinish, which asks whether to buy. Turning down either the offer or the result
 * goes through OpenTrialAbortPopup, which runs the caller's closing step only once the player
 * confirms.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

// The trial: the offer, seven free draws, and the choice to buy their result or give it up.
partial class ShopVisit
{
    public async Task OpenTrialConfirmPopUp()
    {
        Model.Gacha.SetDisableTrial7Gacha();
        var price = await Model.LoadTrial7GachaPrice().WaitAsync(Gone);
        // A theme may have opened while the price was loading, and the offer belongs over the
        // lists. A price of 0 means no offer.
        if (price == 0 || page is not null) return;

        var offer = await OpenAsync<LootboxTrialPopup>();
        offer.Setup(price, accepts =>
        {
            // Refusing doesn't close the offer yet: if the player then chooses to stay, it is
            // still there to accept.
            if (accepts) Lists.OpenTrialAsync(rises: true).Forget(Gone);
            else OpenTrialAbortPopup(Trial7GachaStep.Popup, () => offer.Close()).Forget(Gone);
        });
    }

    async Task OnLotteryTrial7Gacha(int gachaId)
    {
        if (isDrawing || Model.Gacha.CurrentDetail is not { } detail || detail.FindGacha(gachaId) is not { } gacha) return;
        if (await OpenOnceAsync<LootboxTrialConfirmLayer>() is not { } confirm) return;

        // Taken now, because the callback runs later, when the current theme may be another.
        var themeId = Model.Gacha.CurrentThemeId;
        Headers.StayAbove(confirm);
        confirm.Setup(detail.Name, gacha, () =>
        {
            DrawAndPlayAsync(
                () => Model.Trial.LotteryAsync(gacha, themeId), AnimType.Vozi, needUnpauseBgm: true,
                onFinish: () => TrialGachaAnimFinish(gachaId).Forget(Gone)).Forget(Gone);
            confirm.Close();
        });
    }

    /// <summary>Shows a result that the player has neither bought nor given up.</summary>
    void ResumeTrial(TurnTrial7GachaReply reply)
    {
        Model.Gacha.SetGachaTheme(reply.ThemeId);
        FollowRatioChange(needUnpauseBgm: true);
        TransitionAnim(
            AnimType.Vozi, Model.Trial.GachaResultToLotteryItems(reply), skipAllAnim: true, bgImageUrl: "",
            onFinish: () => TrialGachaAnimFinish(reply.GachaId).Forget(Gone)).Forget(Gone);
    }

    async Task TrialGachaAnimFinish(int gachaId)
    {
        var choice = await OpenAsync<LootboxLotteryResultConfirmLayer>();
        var header = await OpenAsync<EmptyLayer>(LayerType.Middle, SubLayerType.LootboxLotteryResultConfirmHeader);
        header.SelectObservable.Subscribe(_ => Service.ItemDetail.OpenWebViewPopup(ExternalUrlPage.Transaction, url: "")).AddTo(header);
        choice.Setup(isRetry: !Model.IsTutorial, Model.IsTutorial, isTrial: true, Model.Trial.Trial7GachaPrice, StoreType.Gacha, buys =>
        {
            if (buys) Content.VoziShop.BuyDirectProduct(Model.Trial.GachaProductInfo!, Leave);
            else OpenTrialAbortPopup(Trial7GachaStep.AfterGacha, Leave).Forget(Gone);
        });
        BillingManager.OnPurchasePending.Subscribe(_ => Leave()).AddTo(choice);

        void Leave()
        {
            // A purchase, a pending purchase and giving up can each lead here, so a call that
            // finds the choice closing or gone does nothing.
            if (choice.Live() is not { IsClosing: false }) return;

            header.Close(force: true);
            choice.Close();
            Model.LootBoxStatus = LootBoxStatusType.Normal;
            CloseAnim(
                () => OpenGachaDetail(Model.Gacha.CurrentThemeId, gachaId, reload: true, LootBoxStatusType.Normal, undoStoreId: ""),
                unloadScene: true, needUnpauseBgm: true).Forget(Gone);
        }
    }

    public async Task OpenTrialAbortPopup(Trial7GachaStep step, Action onAbort)
    {
        if (await OpenOnceAsync<LootboxTrialAbortPopup>() is not { } popup) return;
        // True means that the player stays: neither onAbort nor EndAsync runs, and the trial goes
        // on.
        if (await popup.AnswerAsync<bool>(stays => popup.Setup(step, stays))) return;

        // Runs before EndAsync is awaited, so the screen doesn't wait for that call and isn't
        // restored if it fails.
        onAbort();
        await Model.Trial.EndAsync(step);
    }
}
