/*
 * Runs the quest menu from opening to closing. OpenMenu checks the level, opens the layer and has
 * Wire subscribe to it; from then on the layer's signals drive the work. A chosen tab or news of
 * progress loads the list, a claim calls the server and presents the rewards, and a hint opens its
 * sheet. The handler keeps the current layer and the tutorial's guide, and while a guide is alive,
 * news of progress doesn't reload the rows. Followed hints and the closing leave through the two
 * observables.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

/// <summary>The quest menu: lists the quests of a tab, claims their rewards and shows their hints.</summary>
public sealed class QuestHandler(IAppHandlers handlers) : AbstractHandler(handlers)
{
    const int RowsSettleFrames = 10;

    static readonly NoticeType[] menuBadges = [NoticeType.Quest, NoticeType.QuestClear, NoticeType.MissionClear];

    readonly Signal<(QuestHintButtonType Type, string Text)> hintButtonSubject = new();
    readonly Signal<Unit> closeSubject = new();

    QuestListLayer? questListLayer;
    /// <summary>
    /// Set when the menu is opened for the tutorial. Whether it is alive decides if news of
    /// progress may reload the list and if a mission load hands it a row.
    /// </summary>
    QuestProcess? tutorialProcess;

    /// <summary>Where a hint asks the hub to go.</summary>
    public Observable<(QuestHintButtonType Type, string Text)> HintButtonObservable => hintButtonSubject;

    public Observable<Unit> CloseObservable => closeSubject;

    /// <summary>The list, while it is open.</summary>
    public Node? ContentRoot => questListLayer.Live()?.Node;

    public void OpenMenu(bool isTutorial, QuestCategory category)
    {
        if (IsRelease()) OpenMenuAsync(isTutorial, category).Forget(Gone);
    }

    /// <summary>Tells the player if the level is too low.</summary>
    public bool IsRelease() => Service.Tutorial.PassLevel(UserModel.Tutorial.IsOpenQuest);

    protected override void OnDispose() => questListLayer.Live()?.OnCloseAction(null);

    async Task OpenMenuAsync(bool isTutorial, QuestCategory category)
    {
        await UserModel.Notice.RemoveAsync(menuBadges).WaitAsync(Gone);
        var list = await OpenAsync<QuestListLayer>();
        // A layer that is already wired must not be wired again, or each tap and tab would be
        // handled twice. Wiring comes before Setup so that whatever Setup raises finds its
        // subscribers.
        if (list != questListLayer) Wire(list);
        list.Setup(category, useMission: Master.Setting.Quest!.EnableMission, Master.Quest.IsExistSpecialQuest());
        list.ShowHeader(Service.Header, GlobalHeader.SHOWTYPE.VoziAndZorido);
        if (isTutorial) StartGuide(list);
    }

    void StartGuide(QuestListLayer list)
    {
        // Ends the guide of an earlier opening, so that two never point at the list at once.
        tutorialProcess?.Dispose();
        tutorialProcess = new QuestProcess(Handlers).AddTo(this);
        tutorialProcess.Start(list);
    }

    void Wire(QuestListLayer list)
    {
        questListLayer = list;
        list.GetItemType = Master.Item.GetItemType;
        list.TabSelected.Subscribe(_ => LoadListAsync(list).Forget(Gone)).AddTo(list);
        list.TabSelected.Where(category => category == QuestCategory.Special)
            .Subscribe(_ => UserModel.Notice.RemoveAsync(NoticeType.QuestSpecial, NoticeType.QuestSpecialClear).Forget(Gone)).AddTo(list);
        list.Closing.Subscribe(_ => UserModel.Notice.RemoveAsync(menuBadges).Forget(Gone)).AddTo(list);
        // Bound to the handler, unlike the subscriptions around it, which are bound to the list.
        list.ClaimClicked.SubscribeFlow(claim => ClaimAsync(list, claim)).AddTo(this);
        list.RewardClicked.Subscribe(OnClickReward).AddTo(list);
        list.HintClicked.SubscribeFlow(quest => OpenHintAsync(list, quest)).AddTo(list);
        // Such as by a wish that is made in a reward's detail. The tutorial points at the rows, which must stay then.
        Service.QuestNotice.MovedObservable.Where(_ => tutorialProcess.Live() == null)
            .Subscribe(_ => LoadListAsync(list).Forget(Gone)).AddTo(list);
        list.OnCloseAction(() =>
        {
            tutorialProcess?.Dispose();
            closeSubject.Raise(Unit.Default);
        });
    }

    /// <summary>After a failure the list keeps what it shows.</summary>
    async Task LoadListAsync(QuestListLayer list)
    {
        // Remembered before the call, because the player can change tabs while the reply is on its
        // way.
        var category = list.CurrentCategory;
        var request = new QuestListRequest { Categories = { category } };
        var reply = await Network.TryCallAsync(to => new Quest.QuestClient(to).ProgressListAsync(request), repeatable: true)
            .WaitAsync(Gone);
        // Drops a reply that no longer fits: if Daily was asked for and Special chosen meanwhile,
        // the daily rows must not land under the special tab, whose own load fills it.
        if (list.Live() == null || list.CurrentCategory != category) return;
        if (reply == null)
        {
            // The guide needs a fresh mission row to point at, so it ends when the missions can't
            // be loaded.
            if (category == QuestCategory.Mission) tutorialProcess?.Dispose();
            list.KeepList();
            return;
        }

        // Only the daily tab may carry the banner, and CreateSource still requires the reply's
        // VeskOn.
        var allowsBanner = category == QuestCategory.Daily && !TemporaryData.Get(TemporaryKey.Review, false) && AdsHelper.AllowTracking;
        var quests = QuestData.CreateSource(reply, Master.Quest, allowsBanner);
        list.UpdateList(category, quests);
        if (category != QuestCategory.Mission || tutorialProcess.Live() is not { } guide) return;

        // Gives the updated list 10 frames before its first row is looked up. The guide's own
        // token ends the wait if the guide is disposed meanwhile.
        await Wait.Frames(RowsSettleFrames, guide.Gone);
        // The flag is true if any id is the prefix plus one digit: "mission:TUTORIAL_3" counts,
        // "mission:TUTORIAL_12" doesn't. Without a first row the guide ends.
        if (list.GetFirstItem() is Box first) guide.GuideMission(first, quests.Any(quest => QuestDefine.IsFirstChain(quest.QuestId)));
        else guide.Dispose();
    }

    async Task ClaimAsync(QuestListLayer list, QuestClaim claim)
    {
        var quest = claim.Quest;
        var request = new QuestAchievementRequest { QuestId = quest.QuestId };
        // Taken before the call and released once the rewards have been presented. The using
        // covers the early return and exceptions; on success the hold is disposed twice, so it
        // must bear that.
        using var gains = list.Header?.Hold();
        var reply = await Network.TryCallAsync(to => new Quest.QuestClient(to).AchievementAsync(request)).WaitAsync(Gone);
        // After a failure the rows may be out of date, and a claimed mission gives way to the next
        // step of its chain. The load isn't awaited, so it runs alongside the presentation of the
        // rewards.
        if (reply == null || quest.Master.Category == QuestCategory.Mission) LoadListAsync(list).Forget(Gone);
        if (reply == null) return;

        TrackQuestClear(quest);
        if (quest.IsQ7Master) UserModel.Tutorial.QuenletMasterQuestStep(quest.QuestId);
        var items = UserModel.OwnItem.Upsert(reply.Rewards);
        // Turns the callback into an await: nothing below runs until the animation calls done.
        await Callbacks.WaitAsync(done => Service.ItemGetAnimation.PlayGet(items, done, canGotoShop: true), Gone);

        gains?.Dispose();
        claim.OnFinish?.Invoke();
        // Asks the server only if progress was marked dirty. If quests have moved, this also
        // raises MovedObservable, which reloads the list unless a guide is alive.
        Service.QuestNotice.CheckProgress();
        if (reply.ImageUrl != "") new QuestMessageProcess(LayerHandler, messages: "", reply.ImageUrl).Start();
    }

    void TrackQuestClear(QuestData quest)
    {
        // Daily and special quests are tracked at each claim, the chain only at its end: after
        // level 7 the group is searched for level 8, and the event is sent if the id comes back
        // empty.
        var master = quest.Master;
        if (master.Category == QuestCategory.Daily) UserEventTracker.TrackEvent(UserEvent.GetRewardDailyQuest);
        else if (master.Category == QuestCategory.Special) UserEventTracker.TrackEvent(UserEvent.GetRewardSpecialQuest);
        else if (quest.IsQ7Master && Master.Quest.GetQuenletMasterMissionId(master.Group, master.Level + 1) == "")
            UserEventTracker.TrackEvent(UserEvent.GetRewardQuestQ7MasterClearAll);
    }

    void OnClickReward(Reward reward)
    {
        // A reward whose item has no master entry has no detail to open, so the tap does nothing.
        if (Master.Item.GetOrDefault(reward.ItemId) != null) Service.ItemDetail.Open(reward.ItemId, reward.Qty, allowGotoShop: false);
    }

    async Task OpenHintAsync(QuestListLayer list, QuestData quest)
    {
        var hint = await OpenAsync<QuestHint>();
        hint.Setup(quest);
        var isFollowed = false;
        using var submits = hint.SubmitClicked.Subscribe(_ =>
        {
            isFollowed = true;
            FollowHint(quest);
        });
        await hint.WaitClosedAsync(Gone);

        // The quest may have moved on, or even been cleared, in what the hint has opened above the list.
        if (isFollowed && list.Live() != null) LoadListAsync(list).Forget(Gone);
    }

    void FollowHint(QuestData quest)
    {
        // Two types load a scene directly; the others raise the signal with a text that depends on
        // the type. With the search text, id 12 named "Rose(Red)" gives "12,Rose", and an item
        // without a master gives "12,".
        var type = quest.HintButtonType;
        var fruitId = quest.Master.ConditionItemId;
        if (type == QuestHintButtonType.Dressup) SceneHandler.LoadScene(SceneType.Dressup);
        else if (type == QuestHintButtonType.PotLayout) SceneHandler.LoadScene(SceneType.PotLayout);
        else hintButtonSubject.Raise((type, type switch
        {
            QuestHintButtonType.Shop or QuestHintButtonType.Gacha or QuestHintButtonType.Reproduct => quest.Master.HintSchemeParam,
            QuestHintButtonType.PeloraNote => fruitId,
            QuestHintButtonType.PeloraNoteWithSearchText => $"{fruitId},{Master.Item.GetOrDefault(fruitId)?.Name.Split('(')[0]}",
            _ => "",
        }));
    }
}
