/*
 * Carries the tutorial from the second watering to its end, then calls onFinish. The step
 * VisitWatering starts with the harvest, SecondWatering goes straight to the bed, and another step
 * returns at once without onFinish. Each stage hands its result to the next: the harvested fruit
 * to its popup, the tapped bed to the care call, the care's reward to the item screens. Awaits on
 * the server and on layers are tied to Gone, so the chain stops when the guide goes.
 */
namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

/// <summary>The last watering, the first harvest, and the first night's sleep.</summary>
public sealed class ProcessSecond(
    LayerHandler layer, IUserTutorialModel tutorialModel, AssetHandler asset, SoundHandler sound, IUserCareModel userCare,
    ProcessModule module) : AbstractRoomProcess(layer, module)
{
    const double ShortPause = 0.5, YawnTime = 1.5;
    const float BedArrowHeight = 2.5f, BedFocusHeight = 2;

    PotController Avorins => Module.AvorinController;

    protected override async Task RunAsync(TutorialStep step, Action onFinish)
    {
        if (step is not (TutorialStep.VisitWatering or TutorialStep.SecondWatering)) return;

        // A failed harvest gives null, which skips the fruit popup but not the bed.
        if (step == TutorialStep.VisitWatering && await HarvestAsync() is { } fruit) await GetFruitAsync(fruit);

        // A care whose reply is lost has ended the tutorial all the same.
        UserActionReward? reward = null;
        while (reward == null && !tutorialModel.Completed) reward = await PlayBedAsync(await GuideBedAsync());
        // The reward is still null here if the loop ended because the tutorial is completed. Then
        // no items are shown, but the closing words and onFinish follow as usual.
        if (reward != null) await GetCareRewardAsync(reward);

        await TellAsync(
            "<b>おやすみの後</b>には<b>アイテム</b>や\n<b>zu</b>がもらえます！",
            "さきほどの<b>水やり</b>で少し疲れていた\nペロリンも<b>元気いっぱい</b>になりました");
        await TellAsync(
            "<b>しばらく経つと次のお世話</b>を\nできるようになるので",
            "<b>時々様子を見にきて</b>\nペロリンをたくさん可愛がって\nあげてくださいね",
            "ふたりがあなたをまちわびています");
        await PlayAsync(done => Avorins.PlayAnimation(AnimationType.Rejoice, done));
        onFinish();
    }

    /// <summary>Null if the harvest fails; the fruit then waits for the own room.</summary>
    async Task<UserItemData?> HarvestAsync()
    {
        Module.Tree.ShowIcon(true);
        await WaitAsync(ShortPause);
        await TellAsync("もうすぐ木の実がみのりそうです！\nさっそくペロリンと一緒に\n木の実を収獲してみましょう");

        var (waterReward, gains) = await WaterAsync(TutorialFlag.FirstTutorialWater2);
        var animation = new TreeAnimation(Avorins.GetPhysiologyList());
        // The avatars' joy and the growing of the fruit run side by side, and the harvest is asked
        // for only when both have ended.
        await Task.WhenAll(PlayAsync(animation.PlayRejoice), Module.Tree.BearFruitAsync());
        var reward = await Module.Model.HarvestAsync(waterReward).WaitAsync(Gone);
        if (reward != null)
        {
            Module.Tree.DropAndFadeFruit();
            await PlayAsync(animation.PlayHarvest);
        }
        // Reached with or without a reward, so a failed harvest also frees the counters held since
        // the watering.
        gains.Dispose();
        return reward?.Fruit;
    }

    async Task GetFruitAsync(UserItemData fruit)
    {
        await WaitAsync(ShortPause);
        var popup = await Layer.OpenAsync<FruitPopupLayer>(LayerType.Front).WaitAsync(Gone);
        await PlayAsync(done => popup.Setup(fruit.Master!, fruit.Amount, fruit.IsNew, showAttention: true, done));

        Avorins.PlayAnimation(AnimationType.Rejoice);
        await TellAsync("自分のネスタヴァルでは\n<b>1度に5個の木の実が収穫</b>できます");
        await TellAsync(
            "木の実は<b>今から24時間</b>で\n収穫できなくなってしまいます",
            "それまでは<b>フレンドが収穫できます</b>\nあとでフレンドを探してみましょう！");
    }

    async Task<PotObject> GuideBedAsync()
    {
        // Ended by FinishTutorialAgent at the start of PlayBedAsync. Each retry of the loop in
        // RunAsync runs both again.
        Avorins.StartTutorialAgent();
        await WaitAsync(YawnTime);
        await TellAsync("どうやらペロリンは\n<b>眠くなってきた</b>みたいです\n<b>ベッドで寝かせて</b>あげましょう");
        return await AskForTapAsync(ItemType.Bed, Module.Tree.Node.WorldPosition + Vector3.UnitY * BedArrowHeight, Module.SetActiveTap);
    }

    /// <summary>Null if the call fails.</summary>
    async Task<UserActionReward?> PlayBedAsync(PotObject bed)
    {
        Avorins.FinishTutorialAgent();
        Module.CameraHandler.FocusCameraTo(bed.Node.Position + Vector3.UnitY * BedFocusHeight);
        var reward = await userCare.CareAsync(bed.ItemId).WaitAsync(Gone);
        await tutorialModel.LoadFlagAsync().SucceedsAsync().WaitAsync(Gone);
        // If the reply is lost but the reloaded flags say completed, the sleep is still played and
        // null returned, which ends the loop. If they don't, the method leaves before the
        // animation and the player is asked for the bed again.
        if (reward == null && !tutorialModel.Completed) return null;

        using var animation = new CareObjectAnimation(Avorins.GetPhysiologyList(), asset.Animation, sound);
        await PlayAsync(done => animation.Play(bed, done));
        return reward;
    }

    async Task GetCareRewardAsync(UserActionReward reward)
    {
        var missing = asset.GetNotCachedItemAssetBundles(reward.List.Select(item => item.Master!.Id));
        if (missing.Any()) await asset.LoadAssetBundlesAsync(missing).WaitAsync(Gone);

        Avorins.PlayAnimation(AnimationType.Rejoice);
        UserItemData[] items = [.. reward.List, .. reward.EventTickets];
        foreach (var item in items)
        {
            var screen = await Layer.OpenAsync<ItemGetLayer>(LayerType.Front).WaitAsync(Gone);
            // With three different items the first two get notClose true and the last one false.
            // Each screen must report done before the next is opened.
            await PlayAsync(done => screen.Play(item, done, notClose: item != items[^1]));
        }
    }
}
