/*
 * Carries a draw from the button to its result and back. OnLotteryGacha fixes the choice in a Draw
 * record and asks for confirmation; currency and ticket draws then meet in RunDrawAsync.
 * DrawAndPlayAsync calls the server and lets TransitionAnim replace the screen with the animation,
 * whose end leads to GachaAnimFinish. From there the player draws again or returns to the detail
 * screen through CloseAnim. isDrawing spans the request and the transition, so draws can't
 * overlap.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

// From the draw button to the result and back: confirmation, payment, the animation's scene, and the choice to draw again.
partial class ShopVisit
{
    IDisposable? ratioChangeDisposable;

    /// <summary>A draw is on its way to the server or to its scene; another one isn't taken meanwhile.</summary>
    bool isDrawing;

    /// <param name="reload">The player draws again from a result, which stays on the screen below.</param>
    async Task OnLotteryGacha(int gachaId, bool reload, string undoStoreId)
    {
        if (isDrawing || Model.Gacha.CurrentDetail is not { } detail) return;
        if (detail.FindGacha(gachaId) is not { } gacha || detail.Currency() == CurrencyType.None) return;

        // Holds on to theme, detail and gacha, because the model's current ones may change while
        // the dialogs are open.
        var draw = new Draw(Model.Gacha.CurrentThemeId, detail, gacha, undoStoreId);

        Guide?.GuideLottery();
        // A repeated draw in the tutorial skips the confirmation and is always a Multi turn.
        if (Model.IsTutorial && reload)
        {
            await ExecuteGachaLottery(draw, TurnType.Multi);
            return;
        }

        if (await OpenOnceAsync<LootboxConfirmLayer>() is not { } confirm) return;
        Headers.StayAbove(confirm);
        confirm.OpenWebObservable.Subscribe(page => Service.ItemDetail.OpenWebViewPopup(page, url: "")).AddTo(confirm);
        confirm.Setup(
            detail.Currency(), detail.Name, gacha, UserModel.Wallet.LootTicket.Total.CurrentValue, detail.ExclusiveTicketId,
            Model.IsTutorial,
            onSelect: turnType => ExecuteGachaLottery(draw, turnType).Forget(Gone),
            onSelectTicket: () => OpenLootboxTicketChoicePopup(draw).Forget(Gone));
    }

    async Task OpenLootboxTicketChoicePopup(Draw draw)
    {
        // Tickets that came with an earlier draw are counted, but their rarities aren't known yet.
        if (UserModel.Wallet.TicketDirty) await UserModel.Wallet.LoadTicketAsync().WaitAsync(Gone);
        (await OpenOnceAsync<LootboxTicketChoicePopupLayer>())?.Setup(
            [.. UserModel.Wallet.LootTicket.AllList],
            rarity => RunDrawAsync(draw, () => Model.Gacha.LotteryByTicketAsync(draw.Gacha, rarity), needUnpauseBgm: true).Forget(Gone));
    }

    /// <summary>Draws for the theme's own currency, if the player has enough of it.</summary>
    Task ExecuteGachaLottery(Draw draw, TurnType turnType)
    {
        var currency = draw.Detail.Currency();
        var wallet = UserModel.Wallet;
        // The order of the arms matters: exclusive tickets are counted even in the tutorial, while
        // any other currency then counts as unlimited. OnLotteryGacha has already refused None.
        var balance = currency switch
        {
            CurrencyType.Ticket => wallet.ExclusiveTicket.GetCountProperty(draw.Detail.ExclusiveTicketId).CurrentValue,
            _ when Model.IsTutorial => long.MaxValue,
            CurrencyType.Vozi => wallet.ChangedVoziInfo.CurrentValue.TotalVozi,
            _ => wallet.TotalZorido.CurrentValue,
        };
        // A balance equal to the price is enough: at a price of 300, 300 draws and 299 opens the
        // shortage dialog.
        if (balance < GachaModel.PriceOf(draw.Gacha, turnType)) return OpenShortageDialog(currency);

        return RunDrawAsync(draw, Call, needUnpauseBgm: false);

        Task<LotteryResult?> Call() => currency == CurrencyType.Ticket
            ? Model.Gacha.LotteryByExclusiveTicketAsync(draw.Gacha, turnType)
            : Model.Gacha.LotteryAsync(draw.Gacha, currency, turnType);
    }

    async Task OpenShortageDialog(CurrencyType category)
    {
        if (category == CurrencyType.Zorido) await OpenOnceAsync<LootboxNoZoridoLayer>();
        else if (category == CurrencyType.Vozi) Content.VoziShop.OpenWithShortageVoziConfirm();
        else if (category == CurrencyType.Ticket) Content.VoziShop.OpenWithShortageConfirm("コラボチケット", VoziShopPage.Exclusive);
    }

    /// <summary>
    /// Zorido has its own animation; themes paid with tickets share the one for Vozi.
    /// </summary>
    Task RunDrawAsync(Draw draw, Func<Task<LotteryResult?>> call, bool needUnpauseBgm) => DrawAndPlayAsync(
        call, draw.Detail.Currency() == CurrencyType.Zorido ? AnimType.Zorido : AnimType.Vozi, needUnpauseBgm,
        onFinish: () => GachaAnimFinish(draw, needUnpauseBgm).Forget(Gone));

    async Task DrawAndPlayAsync(
        Func<Task<LotteryResult?>> call, AnimType anim, bool needUnpauseBgm, Action onFinish, string bgImageUrl = "")
    {
        // Asked again here, since the callers' check lies before their dialogs. No await separates
        // it from the assignment, so a second call on the same thread finds the flag set.
        if (isDrawing) return;

        isDrawing = true;
        try
        {
            LotteryResult? result = null;
            await WhileConnecting(async () => result = await call().WaitAsync(Gone));
            // Without a result the screen stays as it was, and the finally block makes way for the
            // next draw.
            if (result is null) return;

            FollowRatioChange(needUnpauseBgm);
            await TransitionAnim(anim, result, skipAllAnim: false, bgImageUrl, onFinish);
        }
        finally
        {
            // Runs after a failure or a cancelled wait too; otherwise one failed draw would block
            // all later ones of this visit.
            isDrawing = false;
        }
    }

    /// <summary>A rate-up item among the results may lead to its gacha, for which the shop is loaded anew.</summary>
    void FollowRatioChange(bool needUnpauseBgm)
    {
        // Drops the subscription of the draw before. Without this, one event after three draws
        // would stop the player three times.
        ratioChangeDisposable?.Dispose();
        ratioChangeDisposable = Service.ItemGetAnimation.GotoRatioChangeGachaObservable
            .Subscribe(_ => animPlayer.Stop(() => Task.CompletedTask, unloadScene: false, needUnpauseBgm).Forget());
    }

    async Task GachaAnimFinish(Draw draw, bool needUnpauseBgm)
    {
        // Kept in a local so that the buttons and the handling of the answer go by the same value.
        var isTutorial = Model.IsTutorial;
        var choice = await OpenAsync<LootboxLotteryResultConfirmLayer>();
        choice.Setup(isRetry: !isTutorial, isTutorial, isTrial: false, price: 0, StoreType.Gacha, confirmed =>
        {
            if (isDrawing || choice.IsClosing) return;
            // The answer has opposite meanings. Outside the tutorial true draws again and false
            // returns; in the tutorial true accepts the result and false draws again.
            if (confirmed != isTutorial) OnReLotteryGacha(draw, choice).Forget(Gone);
            else if (isTutorial) OnConfirmTutorialGacha().Forget(Gone);
            else CloseAnim(ReturnAsync, unloadScene: true, needUnpauseBgm).Forget(Gone);
        });

        async Task ReturnAsync()
        {
            await OpenGachaDetail(draw.ThemeId, draw.Gacha.GachaId, reload: true, LootBoxStatusType.Normal, draw.UndoStoreId);
            // Looks at page after the detail has been opened: with none on show the stored event
            // is dropped, otherwise its timer is set up.
            if (page is null) TemporaryData.Remove(TemporaryKey.ReproductGachaEvent);
            else await reproductGachaEventHandler.SetupTimer(OnMemoryEnded);
        }
    }

    /// <summary>The price may have changed with the last draw.</summary>
    async Task OnReLotteryGacha(Draw draw, AbstractSubLayer choice)
    {
        await Model.Gacha.LoadDetailAsync(draw.ThemeId).WaitAsync(Gone);
        // The player may have left the result during the reload, and then no confirmation should
        // open. OnLotteryGacha reads CurrentDetail, so it has to come after the load.
        if (choice.Live() is { IsClosing: false }) await OnLotteryGacha(draw.Gacha.GachaId, reload: true, draw.UndoStoreId);
    }

    async Task OnConfirmTutorialGacha()
    {
        if (await OpenOnceAsync<LootboxTutorialConfirmPopupLayer>() is not { } popup) return;

        await popup.AnswerAsync<Unit>(
            confirm => popup.Setup(Model.Gacha.TutorialGachaResult, Master.Item.GetOrDefault, () => confirm(default)));
        popup.Close();

        if (Guide is null) return;

        await Guide.GuideAfter();
        // If the result isn't confirmed, the player stays in the shop and the tutorial scene isn't
        // loaded.
        if (!await Model.Gacha.ConfirmTutorialGachaResultAsync().WaitAsync(Gone)) return;
        App.Sound.ClearBgmPauseCache();
        SceneHandler.LoadScene(SceneType.Tutorial);
    }

    /// <summary>Puts a result's scene in the place of the detail screen, or of the last result.</summary>
    Task TransitionAnim(AnimType anim, LotteryResult result, bool skipAllAnim, string bgImageUrl, Action onFinish) =>
        Fade(() => WhileConnecting(async () =>
        {
            // After a repeated draw the last result's layer, or the ticket choice, is still open
            // and would lie over the new animation.
            LayerHandler.ForceRemoveLayer(
                LayerType.Middle, SubLayerType.LootboxLotteryResultConfirm, SubLayerType.LootboxTicketChoicePopup);
            CloseDetail();
            // Starts from an empty view that keeps just the currency, so nothing of the closed
            // detail screen returns when the headers are shown again.
            Headers.Show(new() { Currency = Headers.View.Currency });
            Headers.SetShown(false);
            try
            {
                await animPlayer.Play(anim, result, skipAllAnim, bgImageUrl, onFinish);
            }
            catch when (!Gone.IsCancellationRequested)
            {
                // The headers were hidden for the animation and would stay hidden after a failure.
                // Once Gone is cancelled the filter skips this, as the visit is over. The
                // exception goes on to the caller either way.
                Headers.SetShown(true);
                await animPlayer.Stop(() => Task.CompletedTask, unloadScene: false, needUnpauseBgm: false);
                throw;
            }
        }));

    /// <param name="task">Opens what follows, behind the fade.</param>
    Task CloseAnim(Func<Task> task, bool unloadScene, bool needUnpauseBgm) => Fade(async () =>
    {
        // Undoes the hiding in TransitionAnim before task opens the next screen.
        Headers.SetShown(true);
        Headers.MoveFront(withButtons: true);
        await animPlayer.Stop(task, unloadScene, needUnpauseBgm);
        Service.QuestNotice.CheckProgress();
    });

    /// <summary>A gacha as it stood when the player chose it.</summary>
    sealed record Draw(int ThemeId, ThemeDetailReply Detail, DetailInfo Gacha, string UndoStoreId);
}
