namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Room;

// Watering and harvesting the host's tree.
partial class PotVisitScene
{
    const double RewardDelay = 1, RestartDelay = 0.5;

    /// <summary>It has two lines, and nothing else tells of the bonus.</summary>
    const float LevelupSeconds = 3;

    /// <summary>From the tap until the server has answered, after which the controller locks the room.</summary>
    bool isTreeBusy;

    void TappedTree(TreeObject tree, PotObject tapped)
    {
        switch (tree.GetTreeAction())
        {
            case TreeAction.Peeping:
                PeepTreeAsync(tree).Forget(Left);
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
                PlayTreeActionAsync(tree, action).Forget(Left);
                break;
        }
    }

    async Task PeepTreeAsync(TreeObject tree)
    {
        await ReloadTreeAsync(tree);
        tree.PeepIcon();
    }

    /// <summary>Since the arrival a day may have begun, others may have tended the tree, and the host may have become a friend.</summary>
    async Task ReloadTreeAsync(TreeObject tree)
    {
        var before = model.CurrentTreeInfo.CurrentValue;
        if (await model.ReloadHomeAsync().WaitAsync(Left) is not { } now) return;

        host.Update(now);
        if (!now.TreeInfo.Equals(before)) tree.UpdateStatus(now.TreeInfo, Owner);
    }

    async Task PlayTreeActionAsync(TreeObject tree, TreeAction action)
    {
        var isWater = action == TreeAction.Water;
        FocusOn(tree, TreeFocusHeight);
        tree.TapIcon();
        using var gains = globalHeader.Hold();

        isTreeBusy = true;
        var reward = await (isWater ? model.WateringAsync() : model.HarvestAsync(waterReward: null)).WaitAsync(Left);
        await Service.QuestNotice.CacheProgress().WaitAsync(Left);
        if (reward == null)
        {
            // Others may have been faster. The tree must not go on offering what the server refuses.
            await ReloadTreeAsync(tree);
            isTreeBusy = false;
            tree.ShowIcon(true);
            return;
        }

        isTreeBusy = false;

        UserEventTracker.TrackEvent(isWater ? UserEvent.WateringOthersTree : UserEvent.HarvestOthersFruit);
        await avorinController.StopActionAsync(ActiveOverheadIfAvailable);
        actionEffector.ShowWateringEffect(tree);
        if (!isWater) tree.DropAndFadeFruit();
        await Callbacks.WaitAsync(done => avorinController.PlayAction(action, done), Left);
        if (isWater && model.CurrentTreeInfo.CurrentValue?.FruitsInfo != null) tree.GrowFruit();
        await PresentTreeActionAsync(tree, reward, gains);
    }

    /// <summary>
    /// Lets the gains fly into the header, shows what else there is, and frees the avatars. Whatever takes taps comes back only after a
    /// reward that fills the screen: otherwise this would take them. A new level doesn't hold the player up, who is on the way to the next tree.
    /// </summary>
    async Task PresentTreeActionAsync(TreeObject tree, TreeRewardData reward, IDisposable gains)
    {
        var levelup = reward.TakeLevelup(UserModel.Account.Level);
        if (reward.Reward.EventTickets.Count > 0) actionEffector.ShowBonusEffect(tree);
        reward.PrepareEventTabs(globalHeader, this, Master.Item);
        gains.Dispose();
        PeepHeader();
        if (reward.FillsScreen)
        {
            reward.RunEventTabs(globalHeader);
            await reward.PresentAsync(Service.ItemGetAnimation, showAttention: false, Left);
            ShowHeaderAndFooter(true);
            TellLevelup();
            Service.Header.Toasts.Add(reward.Tickets);
        }
        else
        {
            ShowHeaderAndFooter(true);
            TellLevelup();
            await Wait.Seconds(RewardDelay, Left);
            reward.RunEventTabs(globalHeader);
            Service.Header.Toasts.Add(reward.Tickets);
            await Wait.Seconds(RestartDelay, Left);
        }

        avorinController.RestartAction();
        ActiveOverheadIfAvailable();
        Service.Tutorial.AfterTreeAction(levelup != null);
        if (levelup != null) TellOfQuestsAsync().Forget(Left);

        void TellLevelup()
        {
            if (levelup == null) return;

            SoundHandler.PlayJingle(JingleType.LevelUp.ToName());
            Service.Header.Toasts.Add(new ToastData(ToastType.None, ToastTag.None, LevelupSeconds, levelup));
        }
    }
}
