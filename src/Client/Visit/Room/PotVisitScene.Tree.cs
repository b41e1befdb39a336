namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Room;

// Watering and harvesting the host's tree.
partial class PotVisitScene
{
    const double RewardDelay = 1;

    /// <summary>From the tap until the server has answered, after which the controller locks the room.</summary>
    bool isTreeBusy;

    async Task TappedTreeAsync(TreeObject tree, PotObject tapped)
    {
        if (!model.IsTreeKnown)
        {
            await ReloadTreeAsync(tree);
            if (!model.IsTreeKnown || !IsIdle) return;
        }

        switch (tree.GetTreeAction())
        {
            case TreeAction.Peeping:
                tree.PeepIcon();
                break;
            case TreeAction.OpenProfile:
                content.Profile.Open(HostCode);
                break;
            case TreeAction.Water or TreeAction.Harvest when !model.CheckEnergy():
                ShowTired(tree);
                break;
            case TreeAction.Water or TreeAction.Harvest when tutorialProcess != null:
                tutorialProcess.SelectedObject(tapped);
                break;
            case (TreeAction.Water or TreeAction.Harvest) and var action:
                PlayTreeActionAsync(tree, tapped, action).Forget(Left);
                break;
        }
    }

    /// <summary>Since the arrival a day may have begun, others may have tended the tree, and the host may have become a friend.</summary>
    async Task ReloadTreeAsync(TreeObject tree)
    {
        var before = model.CurrentTreeInfo.CurrentValue;
        if (await model.ReloadHomeAsync().WaitAsync(Left) is not { } now) return;

        host.Update(now);
        if (!now.TreeInfo.Equals(before)) tree.UpdateStatus(now.TreeInfo, Owner);
    }

    /// <param name="tapped">The tree, or what stands in for it.</param>
    async Task PlayTreeActionAsync(TreeObject tree, PotObject tapped, TreeAction action)
    {
        var isWater = action == TreeAction.Water;
        FocusOn(tapped, TreeFocusHeight);
        tree.TapIcon();
        using var gains = globalHeader.Hold();

        isTreeBusy = true;
        var reward = await (isWater ? model.WateringAsync() : model.HarvestAsync(waterReward: null)).WaitAsync(Left);
        await Service.QuestNotice.CacheProgress().WaitAsync(Left);
        UserEventTracker.TrackEvent(isWater ? UserEvent.WateringOthersTree : UserEvent.HarvestOthersFruit);
        if (reward == null)
        {
            // Others may have been faster. The tree must not go on offering what the server refuses.
            await ReloadTreeAsync(tree);
            isTreeBusy = false;
            tree.ShowIcon(true);
            return;
        }

        isTreeBusy = false;
        await avorinController.StopActionAsync(ActiveOverheadIfAvailable);
        actionEffector.ShowWateringEffect(tapped);
        if (!isWater) tree.DropAndFadeFruit();
        await Callbacks.WaitAsync(done => avorinController.PlayAction(action, done), Left);
        if (isWater && model.CurrentTreeInfo.CurrentValue?.FruitsInfo != null) tree.GrowFruit();
        await PresentTreeActionAsync(tapped, reward, gains);
    }

    async Task PresentTreeActionAsync(PotObject tapped, TreeRewardData reward, IDisposable gains)
    {
        ShowHeaderAndFooter(true);
        var fillsScreen = reward.Fruit != null || reward.IsLevelup || reward.Reward.EventTickets.Count > 0;
        await PresentTreeRewardAsync(tapped, reward, gains, fillsScreen ? 0 : RewardDelay, showAttention: false, onSeen: () =>
        {
            if (reward.IsLevelup) LeadHomeIfQuestsOpen();
        });
        avorinController.RestartAction();
        ActiveOverheadIfAvailable();
    }
}
