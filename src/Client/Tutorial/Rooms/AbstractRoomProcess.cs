namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Proto;

/// <summary>A guide of the tutorial's room.</summary>
public abstract class AbstractRoomProcess(LayerHandler layer, ProcessModule module) : AbstractProcess(layer)
{
    protected ProcessModule Module => module;

    /// <param name="onFinish">Leads on to the next scene.</param>
    public void Start(TutorialStep step, Action onFinish) => RunAsync(step, onFinish).Forget(Gone);

    protected abstract Task RunAsync(TutorialStep step, Action onFinish);

    /// <summary>Asks for a tap on the tree until the server has taken the watering.</summary>
    /// <returns>The reward, and the hold on the header's counters.</returns>
    protected async Task<(TreeRewardData Reward, IDisposable Gains)> WaterAsync(TutorialFlag flag)
    {
        var tree = module.Tree;
        while (true)
        {
            tree.ShowIcon(true);
            await AskForTapAsync(ItemType.Tree, tree.GetIconTop(), module.SetActiveTap);
            tree.TapIcon();
            tree.ShowIcon(false);
            var gains = module.Header.Hold();
            if (await module.Model.WateringAsyncForTutorial(flag).WaitAsync(Gone) is { } reward)
            {
                module.ShowWataringEffect();
                return (reward, gains);
            }
            gains.Dispose();
        }
    }
}
