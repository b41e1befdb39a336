/*
 * Carries out a tap on the player's tree: watering, harvesting, collecting the bonus or opening a
 * note. PlayTreeAsync first loads a tree whose state is unknown, then reads the action and, for
 * the first three, gathers the avatars and holds the header's gains until the result is presented.
 * A watering that makes the tree bear fruit runs on into the harvest and hands over its reward.
 * Failed calls meet in GiveUpTreeActionAsync. A harvest leaves its reward in rewardCache, where
 * OpenTreeNote finds it later.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

// Watering and harvesting the own tree, and collecting what others have left on it.
partial class PotScene
{
    const double RewardDelay = 1;

    /// <summary>The last harvest, whose fruit the harvest note offers.</summary>
    TreeRewardData? rewardCache;

    bool IsNoteOpen =>
        UserModel.Tutorial.IsReleaseQuenletMasterProgress(QuestTask.PeloranotePost) && UserModel.Tutorial.IsOpenNote(out _);

    async Task PlayTreeAsync(TreeObject tree)
    {
        var opensNote = IsNoteOpen && tree.GetTreeAction() is TreeAction.CreateWaterNote or TreeAction.CreateHarvestNote;
        // A note needs only the tree's item and the cached harvest, so its balloon can be answered
        // without loading the tree first.
        if (!Model.IsTreeKnown && !opensNote)
        {
            await ReloadTreeAsync(tree);
            // The load may have brought nothing, or the room may have become busy during the wait;
            // either way the tap is dropped.
            if (!Model.IsTreeKnown || !Reason.IsOpeable()) return;
        }

        // The action is read again here, since the reload may have changed what the tree offers.
        switch (tree.GetTreeAction())
        {
            // Has to stand before the next case, which takes the same actions without a condition.
            // Energy matters only while there is no zorido on the tree: with some on it, the
            // action goes ahead even if CheckEnergy is false.
            case TreeAction.Water or TreeAction.Harvest or TreeAction.OwnerBonus when !Model.HasZoridoOnTree() && !Model.CheckEnergy():
                ShowTired(tree);
                break;
            case (TreeAction.Water or TreeAction.Harvest or TreeAction.OwnerBonus) and var action:
                await GatherForTreeActionAsync(tree);
                // The using lets go of the hold on each way out, also when a call fails or when
                // leaving the room cancels a wait.
                using (var gains = globalHeader.Hold())
                {
                    if (action == TreeAction.Water) await PlayWaterAsync(tree, gains);
                    else if (action == TreeAction.Harvest) await PlayHarvestAsync(tree, waterReward: null, gains);
                    else await PlayOwnerBonusAsync(tree, gains);
                }
                break;
            case TreeAction.Peeping:
                tree.PeepIcon();
                break;
            case (TreeAction.CreateWaterNote or TreeAction.CreateHarvestNote) and var action:
                OpenTreeNote(tree, action);
                break;
        }
    }

    async Task GatherForTreeActionAsync(TreeObject tree)
    {
        FocusOn(tree, TreeFocusHeight);
        tree.TapIcon();
        globalHeader.ShowHeader(show: false, animated: true);
        await GatherAtTreeAsync(startReaction: true);
    }

    Task GatherAtTreeAsync(bool startReaction) =>
        Avorins.GatherMoveAsync(OrderReason.Tree, startReaction, PotDefine.MyPotPosition).WaitAsync(Left);

    async Task PlayWaterAsync(TreeObject tree, IDisposable gains)
    {
        if (await Model.WateringAsync().WaitAsync(Left) is not { } reward)
        {
            await GiveUpTreeActionAsync(tree, gains);
            return;
        }

        UserEventTracker.TrackEvent(UserEvent.WateringMyTree);
        actionEffector.ShowWateringEffect(tree);
        var animation = new TreeAnimation(Avorins.GetPhysiologyList());
        // Asked only after the watering has succeeded. Without fruit the action ends here with its
        // own reward; otherwise the harvest follows at once, without another tap.
        if (Model.CurrentTreeInfo.CurrentValue?.FruitsInfo == null)
        {
            await PlayAsync(animation.PlayWatering);
            await PresentTreeActionAsync(tree, reward, gains);
            if (!Model.IsMyPotLastWater) tree.ShowWaterNoteGuide();
            return;
        }

        // Both have to finish before the harvest, which makes the fruit fall.
        await Task.WhenAll(PlayAsync(animation.PlayRejoice), tree.BearFruitAsync());
        // The water reward hasn't been presented yet. It goes along into HarvestAsync, so the
        // player sees one presentation instead of two.
        await PlayHarvestAsync(tree, reward, gains);
    }

    async Task PlayHarvestAsync(TreeObject tree, TreeRewardData? waterReward, IDisposable gains)
    {
        if (await Model.HarvestAsync(waterReward).WaitAsync(Left) is not { } reward)
        {
            // If the harvest fails after a successful watering, the water reward still has to be
            // shown, so it is handed on. For a harvest by its own tap it is null.
            await GiveUpTreeActionAsync(tree, gains, waterReward);
            return;
        }

        if (waterReward != null) UserEventTracker.TrackEvent(UserEvent.HarvestMyFruit);
        tree.DropAndFadeFruit();
        await PlayAsync(new TreeAnimation(Avorins.GetPhysiologyList()).PlayHarvest);
        await PresentTreeActionAsync(tree, reward, gains);
        // Set before the balloon appears, because a tap on the balloon reads the cache.
        rewardCache = reward;
        tree.ShowHarvestNoteGuide();
    }

    /// <summary>
    /// A neighbour or a new day may have changed the tree since the arrival, or the server has refused to tell of it. One that hasn't
    /// changed keeps the balloon that offers a note.
    /// </summary>
    async Task ReloadTreeAsync(TreeObject tree)
    {
        var before = Model.CurrentTreeInfo.CurrentValue;
        await Model.LoadAsync(fureaiItemIds: null).WaitAsync(Left);
        if (Model.CurrentTreeInfo.CurrentValue is not { } info || info.Equals(before)) return;

        tree.UpdateStatus(info, Owner);
        ShowIcons(Reason.IsOpeable());
    }

    /// <summary>Shows the tree as it is now, and frees the avatars.</summary>
    /// <param name="earned">What the player has got nevertheless.</param>
    async Task GiveUpTreeActionAsync(TreeObject tree, IDisposable gains, TreeRewardData? earned = null)
    {
        await ReloadTreeAsync(tree);
        if (earned != null)
        {
            // The presentation frees the avatars and checks the quests itself, so going on to the
            // lines below would do both twice.
            await PresentTreeActionAsync(tree, earned, gains);
            return;
        }

        Avorins.StartAgent();
        Service.QuestNotice.CheckProgress(force: false);
    }

    async Task PresentTreeActionAsync(TreeObject tree, TreeRewardData reward, IDisposable gains)
    {
        await PresentTreeRewardAsync(tree, reward, gains, RewardDelay, showAttention: true, onSeen: () =>
        {
            Service.QuestNotice.CheckProgress(force: false);
            // Not awaited, so the quest check and the avatars don't depend on when, or whether,
            // the tip gets its turn.
            OfferTipAsync(reward.IsLevelup, reward.Fruit).Forget(Left);
        });
        Avorins.StartAgent();
    }

    /// <summary>A new level or fruit may open a feature, which the hub then introduces.</summary>
    async Task OfferTipAsync(bool isLevelup, UserItemData? fruit)
    {
        await Service.Tutorial.AfterTreeActionObservable(isLevelup).FirstAsync(Left);
        potOperator.SetTreeReward(isLevelup, fruit);
    }

    async Task PlayOwnerBonusAsync(TreeObject tree, IDisposable gains)
    {
        if (await Model.GetZoridoAsync().WaitAsync(Left) is not { } reply)
        {
            await GiveUpTreeActionAsync(tree, gains);
            return;
        }

        actionEffector.ShowWateringEffect(tree);
        actionEffector.ShowZoridoEffect(tree);
        await PlayAsync(done => Avorins.PlayAnimation(AnimationType.Rejoice, done));
        // The gains are shown and the avatars freed before the popup opens, so neither has to wait
        // until the player closes it.
        ShowGains(gains);
        Service.Tutorial.OpenHowto(TutorialFlag.GetOwnerBonus);
        Avorins.StartAgent();
        var popup = await OpenAsync<PotZoridoResultPopupLayer>();
        var helpers = reply.HarvestCount + reply.WaterCount;
        popup.Setup(reply.ZoridoCount, reply.IsMaxZoridoCount, helpers, Model.GetCurrentZoridoResult, OpenHelper);
        // A player with several entries, say one for watering and one for harvesting, needs only a
        // single subscription, since DropHelper goes by the mycode.
        foreach (var mycode in reply.TreeActionInfoList.Select(action => action.UserInfo.Mycode).Distinct()) FollowBlock(popup, mycode);
    }

    /// <summary>Whoever is hidden or blocked, on the profile above, leaves the list.</summary>
    void FollowBlock(PotZoridoResultPopupLayer popup, string mycode)
    {
        var relation = Relation.With(mycode);
        // Only true counts, from either source, so lifting a block doesn't bring the player back
        // into the list. The subscription ends with the popup.
        relation.IsBlocking.Merge(relation.IsLockDown).Where(isKeptAway => isKeptAway)
            .Subscribe(_ => popup.UpdateList(Model.DropHelper(mycode))).AddTo(popup);
    }

    void OpenHelper(int index)
    {
        // The entry may be gone by the time of the tap; then no profile opens.
        if (Model.GetCurrentZoridoResult(index) is { } action) potOperator.OpenProfile(action.UserInfo.Mycode);
    }

    /// <summary>The balloon stays on the tree while the note board is locked.</summary>
    void OpenTreeNote(TreeObject tree, TreeAction action)
    {
        if (!Service.Tutorial.PassMission(QuestTask.PeloranotePost) || !Service.Tutorial.PassLevel(UserModel.Tutorial.IsOpenNote)) return;

        if (action == TreeAction.CreateWaterNote)
        {
            if (Master.Item.TryGet(tree.ItemId, out var item)) potOperator.OpenWaterNote(item);
            tree.CloseWaterNoteGuide();
        }
        else
        {
            // Without a cached fruit, as before the first harvest, no note opens, but the balloon
            // still goes away. The same holds for an item that the master data doesn't know.
            if (Master.Item.TryGet(tree.ItemId, out var item) && rewardCache?.Fruit?.Master is { } fruit)
                potOperator.OpenHarvestNote(item, fruit);
            tree.CloseHarvestNoteGuide();
        }
    }
}
