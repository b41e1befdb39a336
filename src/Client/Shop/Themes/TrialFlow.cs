namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>The trial: the offer, seven free draws, and the choice to buy their result or give it up.</summary>
public sealed class TrialFlow(ShopVisit shop) : AbstractHandler(shop.App)
{
    ShopModel Model => shop.Model;

    public async Task OfferAsync()
    {
        var price = await Model.LoadTrial7GachaPrice().WaitAsync(Gone);
        if (price == 0 || shop.ShowsTheme || !Model.CanTrial7Gacha()) return;

        Model.Gacha.SetDisableTrial7Gacha();
        var offer = await OpenAsync<LootboxTrialPopup>();
        offer.Setup(price, accepts =>
        {
            if (accepts) shop.Start(() => shop.Lists.OpenTrialAsync(rises: true));
            else OpenTrialAbortPopup(Trial7GachaStep.Popup, () => offer.Close()).Forget(Gone);
        });
    }

    public async Task OnLotteryTrial7Gacha(int gachaId)
    {
        if (Model.Gacha.CurrentDetail is not { } detail || detail.FindGacha(gachaId) is not { } gacha) return;
        if (await OpenOnceAsync<LootboxTrialConfirmLayer>() is not { } confirm) return;

        var themeId = Model.Gacha.CurrentThemeId;
        shop.Headers.StayAbove(confirm);
        confirm.Setup(detail.Name, gacha, () =>
        {
            shop.Start(DrawAsync);
            confirm.Close();
        });

        async Task DrawAsync()
        {
            if (await shop.Results.DrawAsync(AnimType.Vozi, () => Model.Trial.LotteryAsync(gacha, themeId)))
                await DecideAsync(gachaId);
        }
    }

    /// <summary>Shows a result that the player has neither bought nor given up.</summary>
    public async Task ResumeAsync(TurnTrial7GachaReply reply)
    {
        Model.Gacha.SetGachaTheme(reply.ThemeId);
        await shop.Results.ShowAsync(AnimType.Vozi, Model.Trial.GachaResultToLotteryItems(reply), skipAllAnim: true);
        await DecideAsync(reply.GachaId);
    }

    /// <summary>Asks whether the player really gives the trial up, and tells the server.</summary>
    public async Task OpenTrialAbortPopup(Trial7GachaStep step, Action onAbort)
    {
        if (await OpenOnceAsync<LootboxTrialAbortPopup>() is not { } popup) return;
        if (await popup.AnswerAsync<bool>(stays => popup.Setup(step, stays))) return;

        onAbort();
        await Model.Trial.EndAsync(step);
    }

    /// <summary>Waits until the result is bought, paid for later or given up, and returns to the theme.</summary>
    async Task DecideAsync(int gachaId)
    {
        var choice = await OpenAsync<LootboxLotteryResultConfirmLayer>();
        var header = await OpenAsync<EmptyLayer>(LayerType.Middle, SubLayerType.LootboxLotteryResultConfirmHeader);
        header.SelectObservable.Subscribe(_ => Service.ItemDetail.OpenWebViewPopup(ExternalUrlPage.Transaction, url: "")).AddTo(header);
        await choice.AnswerAsync<Unit>(answer =>
        {
            BillingManager.OnPurchasePending.Subscribe(_ => answer(default)).AddTo(choice);
            choice.Setup(isRetry: true, Model.IsTutorial, isTrial: true, Model.Trial.Trial7GachaPrice, StoreType.Gacha, buys =>
            {
                if (buys) shop.Content.VoziShop.BuyDirectProduct(Model.Trial.GachaProductInfo!, OnBought);
                else OpenTrialAbortPopup(Trial7GachaStep.AfterGacha, () => answer(default)).Forget(Gone);
            });

            // After a cancelled payment the result is still there to choose.
            void OnBought(bool isPaid)
            {
                if (isPaid) answer(default);
            }
        });
        Model.LootBoxStatus = LootBoxStatusType.Normal;
        await shop.Results.LeaveAsync(
            () => shop.Gachas.OpenAsync(Model.Gacha.CurrentThemeId, LootBoxStatusType.Normal, gachaId, isReturn: true), resumesMusic: true);
    }
}
