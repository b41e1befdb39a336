/*
 * Runs the presentation as one asynchronous sequence: a short pause, the stamp or the gift box,
 * the items one by one, their list, then the completion screen or the avatars' leaving. Only at
 * its end does a tap on the screen lead out of the scene. Its timed waits and animations are tied
 * to stage.Gone, so destroying the stage, as ReturnPotScene and Unload do, stops the sequence. The
 * fields it reads, such as rewardItems and monthlyRewardStatus, must have been set while the scene
 * was loading.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

// From the stamp to the last item.
partial class LoginBonusScene
{
    const double OpeningSeconds = 1;

    async Task PresentAsync(ILoginBonusAsset board)
    {
        await Wait.Seconds(OpeningSeconds, stage.Gone);
        if (monthlyRewardStatus != MontlyRewardStatus.ExtraReward) await StampAsync(board);
        else if (await PlayBoxAsync())
        {
            ReturnPotScene();
            return;
        }

        // Items without a master entry can't be presented and are dropped before the rest are
        // counted.
        UserItemData[] items = [.. rewardItems.Where(item => item.Master != null)];
        // A lone item, or an extra reward of any size, gets neither the skip button nor the list.
        var useSkip = items.Length > 1 && monthlyRewardStatus != MontlyRewardStatus.ExtraReward;
        await OpenItemGetLayerAsync(items, useSkip);
        if (useSkip) await ListItemsAsync(items);

        if (monthlyRewardStatus == MontlyRewardStatus.Complete) await OpenCompletionLayerAsync();
        else if (viewAvorin) Array.ForEach(avorins, Leave);

        LimitedAsset?.ShowExtraCurtain(false);
        CurrentTapAction = TapAction.CloseLoginBonus;

        static void Leave(Avorin avorin) =>
            avorin.Animation.Play(AnimationType.Turn, BlendTime, loop: false, () => avorin.Node.Active = false);
    }

    async Task StampAsync(ILoginBonusAsset board)
    {
        SoundHandler.PlaySystemSe(SeType.LoginBonus.ToName());
        await board.PlayRewardAnimationAsync(stage.Gone);
        foreach (var animation in avorins.Where(_ => viewAvorin).Select(avorin => avorin.Animation))
            animation.Play(AnimationType.Rejoice, BlendTime, loop: false, () => animation.Play(AnimationType.Idle, BlendTime, loop: true));
        LimitedAsset?.ShowExtraCurtain(true);
    }

    /// <summary>True if the back key has cut it short.</summary>
    async Task<bool> PlayBoxAsync()
    {
        var box = await OpenAsync<LoginBonusBoxAnimLayer>();
        return await box.PlayAsync().WaitAsync(stage.Gone);
    }

    async Task OpenItemGetLayerAsync(UserItemData[] items, bool useSkip)
    {
        var skipsAll = false;
        var skip = useSkip ? await OpenAsync<LootboxLotterySkipLayer>(LayerType.Middle) : null;
        skip?.SetDelegate(SkipOne, onFullSkip: () =>
        {
            skipsAll = true;
            SkipOne();
        });
        // TakeWhile asks again before each item: a full skip at item 2 of 5 closes that one and
        // leaves 3 to 5 unplayed. They are in the owned items already, and ListItemsAsync still
        // shows them.
        foreach (var (index, item) in items.TakeWhile(_ => !skipsAll).Index())
        {
            stage.Gone.ThrowIfCancellationRequested();
            skip?.SetItemCountText($"{index + 1}/{items.Length}");
            await Callbacks.WaitAsync(done => Service.ItemGetAnimation.PlayGetLoginBonus(item, LayerType.Back, done), stage.Gone);
        }
        await LayerHandler.RemoveLayerAsync(LayerType.Middle, SubLayerType.LootboxLotterySkip).WaitAsync(stage.Gone);

        void SkipOne() => LayerHandler.RemoveLayerAsync(LayerType.Back, SubLayerType.ItemGet).Forget(Gone);
    }

    async Task ListItemsAsync(UserItemData[] items)
    {
        var list = await OpenAsync<ItemGetMultiLayer>(LayerType.Back);
        list.SetupForGet(items.Select(item => new[] { item }), onConfirm: null);
        // Brings the close button above the list, which was opened later on the same layer; its
        // click runs CloseResult and so ends the wait below.
        loginBonusLayer.MoveFront();
        loginBonusLayer.ShowExtraReward(false);
        CurrentTapAction = TapAction.CloseGroupResult;

        await list.WaitClosingAsync(stage.Gone);
        CurrentTapAction = TapAction.None;
        loginBonusLayer.ShowExtraReward(true);
    }

    void CloseResult() => LayerHandler.Find<ItemGetMultiLayer>(LayerType.Back)?.Close();

    async Task OpenCompletionLayerAsync()
    {
        var completion = await OpenAsync<LoginBonusCompletionLayer>();
        completion.Setup(UserModel.Fashion);
        ShowCompletionTemplate();
        foreach (var avorin in avorins) avorin.Animation.Play(AnimationType.Rejoice, BlendTime, loop: true);
        await completion.WaitClosedAsync(stage.Gone);
    }

    /// <summary>
    /// Also called while loading when the board was completed on an earlier day, so the effect is
    /// there from the start.
    /// </summary>
    void ShowCompletionTemplate() => loginBonusAsset?.EffectCompletionTemplate.Spawn(Node);
}
