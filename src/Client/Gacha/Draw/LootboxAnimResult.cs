/*
 * Plays the screens that follow a draw, a prize or claimed rewards, one after another as an async
 * sequence. Each public Play method hands its sequence to Begin, which runs it and reports the end
 * through onFinish. OpenAsync waits for a screen and StepAsync for a callback; both throw once
 * Gone is cancelled, which ends the sequence at that point. An instance serves for a single run,
 * since hasBegun is not set back.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;

/// <summary>
/// What follows a draw's animation: each item, the list of all, bonuses and presents. What the master doesn't know is passed over,
/// so that every result reaches its end. Nothing goes on once it is disposed.
/// </summary>
/// <param name="luckyBag">Several items are listed as a bag's, not as a gacha's.</param>
/// <param name="skipDisplayItemGet">Several items aren't shown one by one.</param>
public sealed class LootboxAnimResult(
    LayerHandler layerHandler, ItemGetAnimationService animationService, LotteryItems items, bool luckyBag, bool skipDisplayItemGet)
    : Thing, IDisposable
{
    bool hasBegun;

    public void Play(Action onFinish) => Begin(ShowDrawsAsync, onFinish);

    public void PlayEventTicketLottery(Action onFinish) =>
        Begin(() => ShowPrizeAsync(done => animationService.PlayGet(items.BonusItems, LayerType.Middle, done)), onFinish);

    public void PlayCampEvent(Action onFinish) =>
        Begin(() => ShowPrizeAsync(done => animationService.PlayGetChallengeClear(items.BonusItems, LayerType.Middle, done)), onFinish);

    /// <summary>For rewards that needed no draw: each item, then their list until the player confirms it.</summary>
    public void PlayClaimed(Action onFinish) => Begin(async () =>
    {
        var rewards = items.ShownItems();
        await ShowInTurnAsync(rewards);
        var list = await OpenAsync(layerHandler.OpenAsync<ItemGetMultiLayer>(LayerType.Middle));
        await StepAsync(done => list.SetupForGet(rewards, done));
    }, onFinish);

    public void Dispose()
    {
        Destroy();
        layerHandler.ForceRemoveLayer(
            LayerType.Back, SubLayerType.Curtain, SubLayerType.LootboxAnim, SubLayerType.ItemGet, SubLayerType.ItemGetBivar,
            SubLayerType.LootboxLotteryResult, SubLayerType.ItemGetMulti);
        layerHandler.ForceRemoveLayer(LayerType.Front, SubLayerType.LootboxLotterySkip);
    }

    void Begin(Func<Task> sequence, Action onFinish)
    {
        // A second call does nothing, and its onFinish isn't called.
        if (hasBegun) return;

        hasBegun = true;
        layerHandler.ForceRemoveLayer(LayerType.Back, SubLayerType.LootboxAnim);
        RunAsync().Forget(Gone);

        async Task RunAsync()
        {
            try
            {
                await sequence();
            }
            finally
            {
                // Stands in finally so that a sequence that throws still hands control back to the
                // caller; only disposal keeps it silent.
                if (!Gone.IsCancellationRequested) onFinish();
            }
        }
    }

    async Task ShowDrawsAsync()
    {
        var draws = items.ShownItems();
        // A lone draw is opened with notClose and gets neither curtain nor list. With no draws
        // both branches are passed over, and only bonuses and presents remain.
        if (draws is [var only]) await OpenItemGetLayerAsync(only, notClose: true);
        else if (draws.Count > 1)
        {
            await OpenAsync(layerHandler.OpenAsync<CurtainLayer>());
            await ShowInTurnAsync(draws);
            await (luckyBag ? ShowBagListAsync(draws) : ShowListAsync(draws));
        }
        await StepAsync(done => animationService.PlayGet(items.BonusItems, LayerType.Middle, done));
        await StepAsync(done => animationService.PlayGetPresent(items.PresentItems, LayerType.Middle, done));
    }

    async Task ShowInTurnAsync(List<UserItemData[]> draws)
    {
        // Opened even when skipDisplayItemGet is already set; the loop then takes no draw and the
        // layer closes again.
        var skip = await OpenAsync(layerHandler.OpenAsync<LootboxLotterySkipLayer>());
        skip.SetDelegate(CloseDraw, onFullSkip: () =>
        {
            // Set before the close, so that the loop finds it when the current step ends and takes
            // no further draw.
            skipDisplayItemGet = true;
            CloseDraw();
        });
        foreach (var (index, draw) in draws.Index().TakeWhile(_ => !skipDisplayItemGet))
        {
            // The index counts from 0, so the first of ten draws reads 1/10.
            skip.SetItemCountText($"{index + 1}/{draws.Count}");
            await OpenItemGetLayerAsync(draw, notClose: false);
        }
        // The full skip closes this layer from its own button, so it may be gone by now.
        skip.Live()?.Close();
    }

    void CloseDraw() => layerHandler.RemoveLayerAsync(LayerType.Back, SubLayerType.ItemGet, SubLayerType.ItemGetBivar).Forget(Gone);

    async Task OpenItemGetLayerAsync(UserItemData[] draw, bool notClose)
    {
        // A draw of one item has a screen of its own; one of any other size goes whole to the
        // bivar screen.
        if (draw is [var item])
        {
            var screen = await OpenAsync(layerHandler.OpenAsync<ItemGetLayer>(LayerType.Back));
            await StepAsync(done => screen.Play(item, done, notClose));
        }
        else
        {
            var screen = await OpenAsync(layerHandler.OpenAsync<ItemGetBivarLayer>(LayerType.Back));
            await StepAsync(done => screen.Play(draw, done, notClose));
        }
    }

    async Task ShowListAsync(List<UserItemData[]> draws)
    {
        var list = await OpenAsync(layerHandler.OpenAsync<LootboxLotteryResultLayer>(LayerType.Back));
        await StepAsync(done => list.Play(draws, done));
    }

    /// <summary>Nobody has to confirm it: what follows comes over it.</summary>
    async Task ShowBagListAsync(List<UserItemData[]> draws)
    {
        var list = await OpenAsync(layerHandler.OpenAsync<ItemGetMultiLayer>(LayerType.Back));
        list.SetupForGet(draws, onConfirm: null);
        list.Shine();
    }

    async Task ShowPrizeAsync(Action<Action> showBonus)
    {
        // Takes the first item of the first draw as the prize. Without one, the bonus follows at
        // once.
        if (items.ShownItems() is [[var prize, ..], ..])
            await StepAsync(done => animationService.PlayGetForEventTicketLottery(items.RewardRank, !items.IsAllSameRank, prize, done));
        await StepAsync(showBonus);
    }

    async Task<T> OpenAsync<T>(Task<T> opening) where T : AbstractSubLayer
    {
        var screen = await opening;
        // The layer may finish opening after disposal has removed the others, so it is closed here
        // before the throw ends the sequence.
        if (Gone.IsCancellationRequested) screen.Close(force: true);
        Gone.ThrowIfCancellationRequested();
        return screen;
    }

    /// <summary>Starts something and waits until it calls back.</summary>
    async Task StepAsync(Action<Action> start)
    {
        var isDone = false;
        start(() => isDone = true);
        // The started action may call back before it returns, and then there is nothing to wait
        // for.
        if (!isDone) await Wait.Until(() => isDone, Gone);
        Gone.ThrowIfCancellationRequested();
    }
}
