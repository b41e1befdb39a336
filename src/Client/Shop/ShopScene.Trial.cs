/*
 * Takes the trial from its offer through the draw to the decision on the result.
 * OnLotteryTrial7Gacha draws after a confirmation, while ResumeTrial shows an undecided result
 * again with its animation skipped. Both end in TrialGachaAnimFinish, where the player buys or
 * gives up. Giving up, at the offer or at the result, goes through OpenTrialAbortPopup, which is
 * told the step.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

// The trial: the offer, seven free draws, and the choice to buy their result or give it up.
partial class ShopScene
{
    async Task OpenTrialConfirmPopUp()
    {
        model.Gacha.SetDisableTrial7Gacha();
        var price = await model.LoadTrial7GachaPrice().WaitAsync(Left);
        // A selector that is set by now means that a theme was opened, perhaps during the wait for
        // the price, and the offer would cover it.
        if (price == 0 || shopSelector is not null) return;

        var offer = await OpenAsync<LootboxTrialPopup>();
        offer.Setup(price, accepts =>
        {
            if (accepts) OnOpenTrialTheme(isBackFromDetail: false).Forget(Left);
            else OpenTrialAbortPopup(Trial7GachaStep.Popup, () => offer.Close()).Forget(Left);
        });
    }

    async Task OnLotteryTrial7Gacha(int gachaId)
    {
        if (isDrawing || model.Gacha.CurrentDetail is not { } detail || detail.FindGacha(gachaId) is not { } gacha) return;
        if (await OpenOnceAsync<LootboxTrialConfirmLayer>() is not { } confirm) return;

        // Read before the player answers, so the draw stays with this theme even if CurrentThemeId
        // changes while the layer is open.
        var themeId = model.Gacha.CurrentThemeId;
        foreach (var header in ShopActionHeaders) header.UndoParent();
        confirm.Setup(detail.Name, gacha, () =>
        {
            DrawAndPlayAsync(
                () => model.Trial.LotteryAsync(gacha, themeId), AnimType.Vozi, needUnpauseBgm: true,
                onFinish: () => TrialGachaAnimFinish(gachaId).Forget(Left)).Forget(Left);
            confirm.Close();
        });
        await confirm.WaitClosedAsync(Left);
        AdoptActionHeaders(useExtraArea: false);
    }

    /// <summary>Shows a result that the player has neither bought nor given up.</summary>
    void ResumeTrial(TurnTrial7GachaReply reply)
    {
        UpdateTitle(StoreType.None);
        // Has to be set before the result shows, because Leave reopens whatever CurrentThemeId
        // names.
        model.Gacha.SetGachaTheme(reply.ThemeId);
        FollowRatioChange(needUnpauseBgm: true);
        TransitionAnim(
            AnimType.Vozi, model.Trial.GachaResultToLotteryItems(reply), skipAllAnim: true, bgImageUrl: "",
            onFinish: () => TrialGachaAnimFinish(reply.GachaId).Forget(Left)).Forget(Left);
    }

    async Task TrialGachaAnimFinish(int gachaId)
    {
        var choice = await OpenAsync<LootboxLotteryResultConfirmLayer>();
        var header = await OpenAsync<EmptyLayer>(LayerType.Middle, SubLayerType.LootboxLotteryResultConfirmHeader);
        header.SelectObservable.Subscribe(_ => OpenWebView(ExternalUrlPage.Transaction)).AddTo(header);
        choice.Setup(isRetry: !model.IsTutorial, model.IsTutorial, isTrial: true, model.Trial.Trial7GachaPrice, StoreType.Gacha, buys =>
        {
            if (buys) content.VoziShop.BuyDirectProduct(model.Trial.GachaProductInfo!, Leave);
            else OpenTrialAbortPopup(Trial7GachaStep.AfterGacha, Leave).Forget(Left);
        });
        BillingManager.OnPurchasePending.Subscribe(_ => Leave()).AddTo(choice);

        void Leave()
        {
            // A purchase, an abort and a pending purchase can each lead here. Once one has begun
            // to close the layer, the check turns the others away, so the scene isn't closed
            // twice.
            if (choice.Live() is not { IsClosing: false }) return;

            header.Close(force: true);
            choice.Close();
            model.LootBoxStatus = LootBoxStatusType.Normal;
            CloseAnim(
                () => OpenGachaDetail(model.Gacha.CurrentThemeId, gachaId, reload: true, LootBoxStatusType.Normal, undoStoreId: ""),
                unloadScene: true, needUnpauseBgm: true).Forget(Left);
        }
    }

    async Task OpenTrialAbortPopup(Trial7GachaStep step, Action onAbort)
    {
        if (await OpenOnceAsync<LootboxTrialAbortPopup>() is not { } popup) return;
        // True means that the player stays with the trial, so neither onAbort nor EndAsync runs.
        if (await popup.AnswerAsync<bool>(stays => popup.Setup(step, stays))) return;

        // Comes before EndAsync so that the screen changes without waiting for it.
        onAbort();
        await model.Trial.EndAsync(step);
    }
}
