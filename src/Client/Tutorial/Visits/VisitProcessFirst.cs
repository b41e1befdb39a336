/*
 * Runs the first visit as one sequence: opening texts, a watering repeated until the model returns
 * a reward, the watering animation, the reward, remarks on it, and the way home. The hold on the
 * global header taken in WaterAsync passes through RunAsync to GuideVoziAsync, which disposes it
 * after the reward has been presented. RestartAsync runs beside that presentation.
 */
namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Visit;

/// <summary>The first visit: the player waters somebody else's tree, and is sent home again.</summary>
public sealed class VisitProcessFirst(LayerHandler layer, VisitProcessModule module) : AbstractVisitProcess(layer, module)
{
    const float TreeFocusHeight = 4;
    const double ShortPause = 0.5, GainTime = 1.5, CameraTime = 1;

    PotVisitController Avorins => Module.AvorinController;

    protected override async Task RunAsync()
    {
        await WaitAsync(StartDelay);
        await TellAsync(
            "はじめてのおでかけで\nペロリンも楽しそうですね！",
            "おでかけ先では<b>水やりをお手伝い</b>して\nあげましょう",
            "あなたのネスタヴァルも訪問先も\n<b>ペローラツリーは1日1回水やり</b>ができます");
        var (reward, gains) = await WaterAsync();
        await PlayWaterAsync();
        await WaitAsync(ShortPause);
        // Not awaited, so the avatars take up their actions again half a second later, while the
        // reward is presented.
        RestartAsync().Forget(Gone);
        await reward.PresentAsync(Module.Presenter, showAttention: false, Gone);
        await GuideVoziAsync(gains);
        await TellAsync("誰かがペローラツリーに水やりを\nしてくれたみたいです\n様子を見に行きましょう");
        ReturnPot();
    }

    /// <summary>Asks for a tap on the tree until the server has taken the watering. Once refused, the player may also go home.</summary>
    async Task<(TreeRewardData Reward, IDisposable Gains)> WaterAsync()
    {
        var tree = Module.Tree;
        while (true)
        {
            await AskForTapAsync(ItemType.Tree, tree.GetIconTop(), Module.SetActiveTap);
            // Closes the way home that a refused round has opened, so the player can't leave by it
            // while the request runs.
            Module.Footer.EnableButton(false);
            Module.CameraHandler.FocusCameraTo(tree.Node.Position + Vector3.UnitY * TreeFocusHeight);
            tree.TapIcon();
            // Each round takes its own hold before the request. A refusal disposes it below, a
            // success hands it to the caller, who has to dispose it.
            var gains = Module.GlobalHeader.Hold();
            var reward = await Module.Model.WateringAsyncForTutorial(TutorialFlag.FirstTutorialWaterOthers).WaitAsync(Gone);
            if (reward != null) return (reward, gains);

            gains.Dispose();
            Module.Footer.SetBackButtonOnly();
            await WaitAsync(CameraTime);
        }
    }

    async Task PlayWaterAsync()
    {
        // The condition stands in the callback, so it is read when that runs and not when the stop
        // is requested.
        await Avorins.StopActionAsync(() => Avorins.SetActiveOverhead(Avorins.Operable.CurrentValue && !Avorins.IsTimelineAnimationPlaying))
            .WaitAsync(Gone);
        Module.ActionEffector.ShowWateringEffect(Module.Tree);
        await PlayAsync(done => Avorins.PlayAction(TreeAction.Water, done));
    }

    /// <summary>The scene frees the hide button along with the avatars.</summary>
    async Task RestartAsync()
    {
        await WaitAsync(ShortPause);
        Avorins.RestartAction();
        Module.HideButton.EnableButton(false);
    }

    async Task GuideVoziAsync(IDisposable gains)
    {
        Module.Tree.PeepIconIfStatusIs(TreeOverhead.TreeUIStatus.HarvestErrorOther);
        await WaitAsync(ShortPause);
        gains.Dispose();
        await WaitAsync(GainTime);
        await TellAsync(
            "経験値と一緒になにかが\n出てきましたね",
            "水やりでは経験値と一緒にzuがうまれることがあります\nたくさん水やりをして\nzuを集めましょう");
    }
}
