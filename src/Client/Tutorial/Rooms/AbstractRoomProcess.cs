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

    /// <summary>Asks for a tap on the tree until the server has taken the watering. The header's counters are paused afterwards.</summary>
    protected async Task<TreeRewardData> WaterAsync(TutorialFlag flag)
    {
        var tree = module.Tree;
        while (true)
        {
            tree.ShowIcon(true);
            await AskForTapAsync(ItemType.Tree, tree.GetIconTop(), module.SetActiveTap);
            tree.TapIcon();
            tree.ShowIcon(false);
            module.Header.Pause();
            if (await module.Model.WateringAsyncForTutorial(flag).WaitAsync(Gone) is { } reward)
            {
                module.ShowWataringEffect();
                return reward;
            }
            module.Header.Resume();
        }
    }
}
