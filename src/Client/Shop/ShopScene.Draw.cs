/*
 * Carries a draw from the button to its result and back. OnLotteryGacha asks for confirmation,
 * ExecuteGachaLottery or the ticket popup picks the request, and DrawAndPlayAsync sends it and
 * puts the animation's scene in place of the detail screen. When the animation ends,
 * GachaAnimFinish asks how to go on: another draw starts again at OnLotteryGacha, otherwise
 * CloseAnim leads back to the theme or the tutorial moves on. The methods share isDrawing, which
 * keeps draws from overlapping, and animPlayer, which is kept from one result to the next.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

// From the draw button to the result and back: confirmation, payment, the animation's scene, and the choice to draw again.
partial class ShopScene
{
    /// <summary>
    /// Null until the first result is shown, then reused for repeated draws until ForgetDraw drops
    /// it.
    /// </summary>
    ShopAnimPlayer? animPlayer;
    IDisposable? ratioChangeDisposable;

    /// <summary>A draw is on its way to the server or to its scene; another one isn't taken meanwhile.</summary>
    bool isDrawing;

    /// <param name="reload">The player draws again from a result, which stays on the screen below.</param>
    async Task OnLotteryGacha(int gachaId, bool reload, string undoStoreId)
    {
        if (isDrawing || model.Gacha.CurrentDetail is not { } detail) return;
        // Nothing opens if the loaded theme has no such gacha or no currency. This also covers a
        // repeat after OnReLotteryGacha has loaded the theme again.
        if (detail.FindGacha(gachaId) is not { } gacha || detail.Currency() == CurrencyType.None) return;

        // Holds the theme and gacha as they are now, because the model's current detail can be
        // replaced while the layers below are open.
        var draw = new Draw(model.Gacha.CurrentThemeId, detail, gacha, undoStoreId);

        tutorialProcess?.GuideLottery();
        // Drawing again in the tutorial skips the confirmation and is always a multiple draw.
        if (model.IsTutorial && reload)
        {
            await ExecuteGachaLottery(draw, TurnType.Multi);
            return;
        }

        if (await OpenOnceAsync<LootboxConfirmLayer>() is not { } confirm) return;
        // TransitionAnim has hidden the headers if the player comes from a result. They are shown
        // for the confirmation and hidden again once it closes.
        HeaderShow(true);
        BringHeaderToFront(release: true, useExtraArea: false);
        confirm.OpenWebObservable.Subscribe(page => OpenWebView(page)).AddTo(confirm);
        confirm.Setup(
            detail.Currency(), detail.Name, gacha, UserModel.Wallet.LootTicket.Total.CurrentValue, detail.ExclusiveTicketId,
            model.IsTutorial,
            onSelect: turnType => ExecuteGachaLottery(draw, turnType).Forget(Left),
            onSelectTicket: () => OpenLootboxTicketChoicePopup(draw).Forget(Left));
        await confirm.WaitClosedAsync(Left);
        AdoptActionHeaders(useExtraArea: false);
        if (reload) HeaderShow(false);
    }

    /// <summary>
    /// Draws with a loot ticket of the rarity that the player picks. This way doesn't pass the
    /// balance check in ExecuteGachaLottery, and it asks for the music to go on afterwards, which a
    /// draw for currency doesn't.
    /// </summary>
    async Task OpenLootboxTicketChoicePopup(Draw draw)
    {
        // Tickets that came with an earlier draw are counted, but their rarities aren't known yet.
        if (UserModel.Wallet.TicketDirty) await UserModel.Wallet.LoadTicketAsync().WaitAsync(Left);
        (await OpenOnceAsync<LootboxTicketChoicePopupLayer>())?.Setup(
            [.. UserModel.Wallet.LootTicket.AllList],
            rarity => RunDrawAsync(draw, () => model.Gacha.LotteryByTicketAsync(draw.Gacha, rarity), needUnpauseBgm: true).Forget(Left));
    }

    /// <summary>Draws for the theme's own currency, if the player has enough of it.</summary>
    Task ExecuteGachaLottery(Draw draw, TurnType turnType)
    {
        var currency = draw.Detail.Currency();
        var wallet = UserModel.Wallet;
        // The order of the arms matters: a theme paid with exclusive tickets counts them even in
        // the tutorial, while other currencies never run short there.
        var balance = currency switch
        {
            CurrencyType.Ticket => wallet.ExclusiveTicket.GetCountProperty(draw.Detail.ExclusiveTicketId).CurrentValue,
            _ when model.IsTutorial => long.MaxValue,
            CurrencyType.Vozi => wallet.ChangedVoziInfo.CurrentValue.TotalVozi,
            _ => wallet.TotalZorido.CurrentValue,
        };
        // A balance equal to the price is enough: with a price of 300, 300 draws and 299 opens the
        // dialog.
        if (balance < GachaModel.PriceOf(draw.Gacha, turnType)) return OpenShortageDialog(currency);

        return RunDrawAsync(draw, Call, needUnpauseBgm: false);

        // Passed on as a function, so that the request isn't sent until DrawAndPlayAsync has made
        // sure that no other draw is running.
        Task<LotteryResult?> Call() => currency == CurrencyType.Ticket
            ? model.Gacha.LotteryByExclusiveTicketAsync(draw.Gacha, turnType)
            : model.Gacha.LotteryAsync(draw.Gacha, currency, turnType);
    }

    async Task OpenShortageDialog(CurrencyType category)
    {
        if (category == CurrencyType.Zorido) await OpenOnceAsync<LootboxNoZoridoLayer>();
        else if (category == CurrencyType.Vozi) content.VoziShop.OpenWithShortageVoziConfirm();
        else if (category == CurrencyType.Ticket) content.VoziShop.OpenWithShortageConfirm("コラボチケット", VoziShopPage.Exclusive);
    }

    /// <summary>
    /// Themes paid with tickets share the Vozi animation; only the theme's currency decides, even
    /// if a loot ticket pays.
    /// </summary>
    Task RunDrawAsync(Draw draw, Func<Task<LotteryResult?>> call, bool needUnpauseBgm) => DrawAndPlayAsync(
        call, draw.Detail.Currency() == CurrencyType.Zorido ? AnimType.Zorido : AnimType.Vozi, needUnpauseBgm,
        onFinish: () => GachaAnimFinish(draw, needUnpauseBgm).Forget(Left));

    async Task DrawAndPlayAsync(
        Func<Task<LotteryResult?>> call, AnimType anim, bool needUnpauseBgm, Action onFinish, string bgImageUrl = "")
    {
        // Checked again because OnLotteryGacha looked before the player confirmed, and a second
        // choice may arrive since. The flag is set before the first await, so a call that comes in
        // meanwhile stops here.
        if (isDrawing) return;

        isDrawing = true;
        try
        {
            LotteryResult? result = null;
            await WhileConnecting(async () => result = await call().WaitAsync(Left));
            // Without a result the screen stays as it is; the finally block still lets the next
            // draw begin.
            if (result is null) return;

            // Must come before the scene plays, so that a jump during the animation is heard.
            FollowRatioChange(needUnpauseBgm);
            await TransitionAnim(anim, result, skipAllAnim: false, bgImageUrl, onFinish);
        }
        finally
        {
            isDrawing = false;
        }
    }

    /// <summary>A rate-up item among the results may lead to its gacha, for which the shop is loaded anew.</summary>
    void FollowRatioChange(bool needUnpauseBgm)
    {
        // Only the latest draw's subscription may live; an older one would stop the player a
        // second time, with its own setting for the music.
        ratioChangeDisposable?.Dispose();
        ratioChangeDisposable = Service.ItemGetAnimation.GotoRatioChangeGachaObservable
            .Subscribe(_ => animPlayer?.Stop(() => Task.CompletedTask, unloadScene: false, needUnpauseBgm).Forget());
    }

    async Task GachaAnimFinish(Draw draw, bool needUnpauseBgm)
    {
        var isTutorial = model.IsTutorial;
        var choice = await OpenAsync<LootboxLotteryResultConfirmLayer>();
        choice.Setup(isRetry: !isTutorial, isTutorial, isTrial: false, price: 0, StoreType.Gacha, confirmed =>
        {
            // Answers are ignored while a repeated draw is under way or the question is closing.
            if (isDrawing || choice.IsClosing) return;
            // The answer means the opposite in the tutorial: there "false" draws again and "true"
            // accepts the result. Outside it, "true" draws again and "false" returns to the theme.
            if (confirmed != isTutorial) OnReLotteryGacha(draw, choice).Forget(Left);
            else if (isTutorial) OnConfirmTutorialGacha().Forget(Left);
            else CloseAnim(ReturnAsync, unloadScene: true, needUnpauseBgm).Forget(Left);
        });

        async Task ReturnAsync()
        {
            await OpenGachaDetail(draw.ThemeId, draw.Gacha.GachaId, reload: true, LootBoxStatusType.Normal, draw.UndoStoreId);
            // TransitionAnim set shopSelector to null, so null here means that the theme could not
            // open and the lists show instead. The flag is dropped then, or closing a later screen
            // would open the memory event.
            if (shopSelector is null) TemporaryData.Remove(TemporaryKey.ReproductGachaEvent);
            else await reproductGachaEventHandler.SetupTimer(OnMemoryEnded);
        }
    }

    /// <summary>The price may have changed with the last draw.</summary>
    async Task OnReLotteryGacha(Draw draw, AbstractSubLayer choice)
    {
        await model.Gacha.LoadDetailAsync(draw.ThemeId).WaitAsync(Left);
        // The question may have closed during the load, and then no draw follows.
        if (choice.Live() is { IsClosing: false }) await OnLotteryGacha(draw.Gacha.GachaId, reload: true, draw.UndoStoreId);
    }

    async Task OnConfirmTutorialGacha()
    {
        if (await OpenOnceAsync<LootboxTutorialConfirmPopupLayer>() is not { } popup) return;

        await popup.AnswerAsync<Unit>(
            confirm => popup.Setup(model.Gacha.TutorialGachaResult, Master.Item.GetOrDefault, () => confirm(default)));
        popup.Close();

        if (tutorialProcess is null) return;

        await tutorialProcess.GuideAfter();
        // If the result isn't confirmed, the player stays in the shop. Otherwise the music's pause
        // is cleared before the scene changes, so that it isn't carried into the next one.
        if (!await model.Gacha.ConfirmTutorialGachaResultAsync().WaitAsync(Left)) return;
        SoundHandler.ClearBgmPauseCache();
        SceneHandler.LoadScene(SceneType.Tutorial);
    }

    /// <summary>Puts a result's scene in the place of the detail screen, or of the last result.</summary>
    Task TransitionAnim(AnimType anim, LotteryResult result, bool skipAllAnim, string bgImageUrl, Action onFinish) =>
        Fade(() => WhileConnecting(async () =>
        {
            // The question and the detail screen go while the fade covers them, and the headers
            // are hidden before the player starts. If playing fails, the headers return, the
            // player is stopped and the error passes on; if the player has left the shop, nothing
            // is restored.
            LayerHandler.ForceRemoveLayer(
                LayerType.Middle, SubLayerType.LootboxLotteryResultConfirm, SubLayerType.LootboxTicketChoicePopup);
            CloseDetail();
            foreach (var header in ShopActionHeaders) header.ShowContent(show: false, force: true);
            SetActiveEventHeader(showHowTo: false, showCatalog: false);
            titleHeader.UpdateContent(StoreType.None);
            HeaderShow(false);
            var player = animPlayer ??= new(sceneCamera, subCamera, SceneHandler, SoundHandler);
            try
            {
                await player.Play(anim, result, skipAllAnim, bgImageUrl, onFinish);
            }
            catch when (!Left.IsCancellationRequested)
            {
                HeaderShow(true);
                await player.Stop(() => Task.CompletedTask, unloadScene: false, needUnpauseBgm: false);
                throw;
            }
        }));

    /// <param name="task">Opens what follows, behind the fade.</param>
    Task CloseAnim(Func<Task> task, bool unloadScene, bool needUnpauseBgm) => Fade(async () =>
    {
        // Headers come back before the player is stopped, so that what the task opens can set them
        // up for itself.
        HeaderShow(true);
        contentHeader.MoveFront();
        if (animPlayer is not null) await animPlayer.Stop(task, unloadScene, needUnpauseBgm);
        Service.QuestNotice.CheckProgress();
    });

    /// <summary>
    /// Returns the draw's state to its beginning, so that no subscription or flag outlives it, and
    /// turns on both cameras that the animation player was given.
    /// </summary>
    void ForgetDraw()
    {
        ratioChangeDisposable?.Dispose();
        animPlayer = null;
        isDrawing = false;
        sceneCamera.Enabled = subCamera.Enabled = true;
    }

    /// <summary>A gacha as it stood when the player chose it.</summary>
    sealed record Draw(int ThemeId, ThemeDetailReply Detail, DetailInfo Gacha, string UndoStoreId);
}
