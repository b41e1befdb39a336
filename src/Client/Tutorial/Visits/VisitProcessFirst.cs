namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Visit;

/// <summary>The first visit: the player waters somebody else's tree, and is sent home again.</summary>
public sealed class VisitProcessFirst(LayerHandler layer, VisitProcessModule module) : AbstractVisitProcess(layer, module)
{
    /// <summary>The avatars stand above the narration then.</summary>
    const float TreeFocusHeight = 2.5f;

    const double ShortPause = 0.5, GainTime = 1.5;

    PotVisitController Avorins => Module.AvorinController;

    protected override async Task RunAsync()
    {
        await WaitAsync(StartDelay);
        await TellAsync(
            "はじめてのおでかけで\nペロリンも楽しそうですね！",
            "おでかけ先では<b>水やりをお手伝い</b>して\nあげましょう",
            "あなたのネスタヴァルも訪問先も\n<b>ペローラツリーは1日1回水やり</b>ができます");
        if (await WaterAsync() is { } reward)
        {
            await PlayWaterAsync();
            await WaitAsync(ShortPause);
            RestartAsync().Forget(Gone);
            await ShowActionRewardAsync(reward);
        }
        else
        {
            Restart();
        }
        await GuideVoziAsync();
        await TellAsync("誰かがペローラツリーに水やりを\nしてくれたみたいです\n様子を見に行きましょう");
        ReturnPot();
    }

    async Task<TreeRewardData?> WaterAsync()
    {
        var tree = Module.Tree;
        await AskForTapAsync(ItemType.Tree, tree.GetIconTop(), Module.SetActiveTap);
        Module.CameraHandler.FocusCameraTo(tree.Node.Position + Vector3.UnitY * TreeFocusHeight);
        tree.TapIcon();
        Module.GlobalHeader.Pause();
        return await Module.Model.WateringAsyncForTutorial(TutorialFlag.FirstTutorialWaterOthers).WaitAsync(Gone);
    }

    async Task PlayWaterAsync()
    {
        await Avorins.StopActionAsync(() => Avorins.SetActiveOverhead(Avorins.Operable.CurrentValue && !Avorins.IsTimelineAnimationPlaying))
            .WaitAsync(Gone);
        Module.ActionEffector.ShowWateringEffect(Module.Tree);
        await PlayAsync(done => Avorins.PlayAction(TreeAction.Water, done));
    }

    async Task RestartAsync()
    {
        await WaitAsync(ShortPause);
        Restart();
    }

    /// <summary>The scene frees the hide button along with the avatars.</summary>
    void Restart()
    {
        Avorins.RestartAction();
        Module.HideButton.EnableButton(false);
    }

    async Task ShowActionRewardAsync(TreeRewardData reward)
    {
        if (reward.Fruit is not { Master: { } master } fruit) return;

        var popup = await Layer.OpenAsync<FruitPopupLayer>(LayerType.Front).WaitAsync(Gone);
        await PlayAsync(done => popup.Setup(master, fruit.Amount, fruit.IsNew, showAttention: false, done));
    }

    async Task GuideVoziAsync()
    {
        Module.Tree.PeepIconIfStatusIs(TreeOverhead.TreeUIStatus.HarvestErrorOther);
        await WaitAsync(ShortPause);
        Module.GlobalHeader.Resume();
        await WaitAsync(GainTime);
        await TellAsync(
            "経験値と一緒になにかが\n出てきましたね",
            "水やりでは経験値と一緒にzuがうまれることがあります\nたくさん水やりをして\nzuを集めましょう");
    }
}
