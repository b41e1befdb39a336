namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Visit;

/// <summary>
/// The first visit: the player waters somebody else's tree, and is sent home again. It begins by locking the room and its buttons.
/// </summary>
public sealed class VisitProcessFirst(LayerHandler layer, VisitProcessModule module) : AbstractProcess(layer)
{
    /// <summary>The avatars stand above the narration then.</summary>
    const float TreeFocusHeight = 2.5f;

    /// <summary>Lets the guests arrive before the first page.</summary>
    const double StartDelay = 1;

    const double ShortPause = 0.5, GainTime = 1.5, CameraTime = 1;

    PotVisitController Avorins => module.AvorinController;

    public void Start(Action onFinish)
    {
        module.SetActiveTap(false);
        module.Header.EnableButton(false);
        module.Footer.EnableButton(false);
        module.HideButton.EnableButton(false);
        RunAsync(onFinish).Forget(Gone);
    }

    async Task RunAsync(Action onFinish)
    {
        await WaitAsync(StartDelay);
        await TellAsync(
            BalloonOf(module.Tree),
            "はじめてのおでかけで\nペロリンも楽しそうですね！",
            "おでかけ先では<b>水やりをお手伝い</b>して\nあげましょう",
            "あなたのネスタヴァルも訪問先も\n<b>ペローラツリーは1日1回水やり</b>ができます");
        var (reward, gains) = await WaterAsync();
        await PlayWaterAsync();
        await WaitAsync(ShortPause);
        RestartAsync().Forget(Gone);
        await reward.PresentAsync(module.Presenter, showAttention: false, Gone);
        await GuideVoziAsync(gains);
        await TellAsync(TapGoal.On(module.Footer.BackButton), "誰かがペローラツリーに水やりを\nしてくれたみたいです\n様子を見に行きましょう");

        // Only the way home is left. The arrow stays until the guide is disposed.
        module.Footer.SetBackButtonOnly();
        Arrow.Set(module.Footer.BackButton.WorldCenter, ButtonArrowOffset);
        onFinish();
    }

    /// <summary>Asks for a tap on the tree until the server has taken the watering. Once refused, the player may also go home.</summary>
    async Task<(TreeRewardData Reward, IDisposable Gains)> WaterAsync()
    {
        var tree = module.Tree;
        while (true)
        {
            await AskForTapAsync(ItemType.Tree, tree.GetIconTop(), module.SetActiveTap);
            module.Footer.EnableButton(false);
            module.CameraHandler.FocusCameraTo(tree.Node.Position + Vector3.UnitY * TreeFocusHeight);
            tree.TapIcon();
            var gains = module.GlobalHeader.Hold();
            var reward = await module.Model.WateringAsyncForTutorial(TutorialFlag.FirstTutorialWaterOthers).WaitAsync(Gone);
            if (reward != null) return (reward, gains);

            gains.Dispose();
            module.Footer.SetBackButtonOnly();
            await WaitAsync(CameraTime);
        }
    }

    async Task PlayWaterAsync()
    {
        await Avorins.StopActionAsync(() => Avorins.SetActiveOverhead(Avorins.Operable.CurrentValue && !Avorins.IsTimelineAnimationPlaying))
            .WaitAsync(Gone);
        module.ActionEffector.ShowWateringEffect(module.Tree);
        await PlayAsync(done => Avorins.PlayAction(TreeAction.Water, done));
    }

    /// <summary>The scene frees the hide button along with the avatars.</summary>
    async Task RestartAsync()
    {
        await WaitAsync(ShortPause);
        Avorins.RestartAction();
        module.HideButton.EnableButton(false);
    }

    async Task GuideVoziAsync(IDisposable gains)
    {
        module.Tree.PeepIconIfStatusIs(TreeOverhead.TreeUIStatus.HarvestErrorOther);
        await WaitAsync(ShortPause);
        gains.Dispose();
        await WaitAsync(GainTime);
        await TellAsync(
            "経験値と一緒になにかが\n出てきましたね",
            "水やりでは経験値と一緒にzuがうまれることがあります\nたくさん水やりをして\nzuを集めましょう");
    }
}
