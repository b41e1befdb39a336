namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;

/// <summary>Shows what a draw or a purchase has brought, in a scene of its own above the shop, and leads back.</summary>
public sealed class ShopResults : AbstractHandler
{
    readonly ShopVisit shop;
    readonly ShopAnimPlayer player;

    /// <summary>Whether the paused music goes on when a rate-up item among the results leads to its gacha.</summary>
    bool jumpResumesMusic;

    public ShopResults(ShopVisit shop, ShopAnimPlayer player) : base(shop.App)
    {
        this.shop = shop;
        this.player = player;

        // The shop is loaded anew for that gacha.
        Service.ItemGetAnimation.GotoRatioChangeGachaObservable.Where(_ => AreShown)
            .Subscribe(_ => player.Stop(() => Task.CompletedTask, unloadScene: false, jumpResumesMusic).Forget()).AddTo(this);
    }

    public bool AreShown => player.Disposable;

    /// <summary>Draws, and shows the result. False if nothing was drawn; then the player stays where they were.</summary>
    public async Task<bool> DrawAsync(
        AnimType anim, Func<Task<LotteryResult?>> draw, string bgImageUrl = "", bool jumpResumesMusic = true)
    {
        LotteryResult? result;
        using (await LayerHandler.HoldLoadingAsync()) result = await draw().WaitAsync(Gone);
        if (result is null)
        {
            // After a failed load, tickets that are spent may still be counted.
            await UserModel.Wallet.RefreshTicketAsync().WaitAsync(Gone);
            return false;
        }

        await ShowAsync(anim, result, skipAllAnim: false, bgImageUrl, jumpResumesMusic);
        return true;
    }

    /// <summary>Puts the result in the place of the theme's screen, or of the last result. Ends when the player has seen it all.</summary>
    public async Task ShowAsync(
        AnimType anim, LotteryResult result, bool skipAllAnim = false, string bgImageUrl = "", bool jumpResumesMusic = true)
    {
        this.jumpResumesMusic = jumpResumesMusic;
        var seen = new TaskCompletionSource();
        await shop.FadeAsync(async () =>
        {
            using var indicator = await LayerHandler.HoldLoadingAsync();
            CloseQuestions();
            shop.CloseTheme();
            HideHeaders();
            try
            {
                await player.Play(anim, result, skipAllAnim, bgImageUrl, onFinish: () => seen.TrySetResult());
            }
            catch when (!shop.IsOver)
            {
                shop.Headers.SetShown(true);
                await player.Stop(() => Task.CompletedTask, unloadScene: false, needUnpauseBgm: false);
                throw;
            }
        });
        await seen.Task.WaitAsync(Gone);
    }

    /// <summary>Asks below a result whether to go on. The question stays until there is another result, or none.</summary>
    public async Task<bool> AskAsync(StoreType kind, bool canRepeat)
    {
        var choice = LayerHandler.Find<LootboxLotteryResultConfirmLayer>() ?? await OpenAsync<LootboxLotteryResultConfirmLayer>();
        return await choice.AnswerAsync<bool>(answer =>
            choice.Setup(isRetry: canRepeat, shop.Model.IsTutorial, isTrial: false, price: 0, kind, answer));
    }

    /// <param name="open">Opens what follows.</param>
    /// <param name="resumesMusic">Otherwise what follows begins its own.</param>
    public Task LeaveAsync(Func<Task> open, bool resumesMusic) => shop.FadeAsync(async () =>
    {
        CloseQuestions();
        shop.Headers.SetShown(true);
        shop.Headers.MoveFront(withButtons: true);
        await player.Stop(open, unloadScene: true, resumesMusic);
        Service.QuestNotice.CheckProgress();
    });

    /// <summary>The player may leave in the middle of a result. The pause would hold up the next scene's music too.</summary>
    protected override void OnDispose() => shop.App.Sound.ClearBgmPauseCache();

    /// <summary>What pays for another draw comes back with the question about it.</summary>
    void HideHeaders()
    {
        var view = shop.Headers.View;
        var payment = view with { Kind = StoreType.None, HasStory = false, HasMovie = false, Event = view.Event & EventHeaders.Ticket };
        shop.Headers.Show(payment);
        shop.Headers.SetShown(false);
    }

    void CloseQuestions() => LayerHandler.ForceRemoveLayer(
        LayerType.Middle, SubLayerType.LootboxLotteryResultConfirm, SubLayerType.LootboxLotteryResultConfirmHeader);
}
