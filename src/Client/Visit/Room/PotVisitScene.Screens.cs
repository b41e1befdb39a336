/*
 * Opens the layers over the visited room, connects their buttons to the rest of the game and
 * decides when they and the hosts' overheads show. OpenScreensAsync must have finished first,
 * since the other methods use header, footer and hideButton without a null check. The
 * subscriptions end with the room node. Visibility changes come from HideUi, when the player hides
 * the interface, and from SetHeaderFooterOverheadEnable and ShowHeaderAndFooter around an action.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

// The interface over the visited room, and when it shows.
partial class PotVisitScene
{
    PotVisitHeader header = null!;
    PotVisitFooter footer = null!;
    PotHideUIMenu hideButton = null!;

    async Task OpenScreensAsync(Node room, string? treeId)
    {
        FollowGestures(await OpenAsync<GestureLayer>(), room);

        header = await OpenAsync<PotVisitHeader>();
        header.Setup(host, isHarvest: home.TreeInfo.FruitsInfo != null, home.IsLiked, IsTutorial);
        FollowHeader(room);

        await OpenHeaderAsync();
        globalHeader.StaminaTab.ClickedRecoveryButton.SubscribeFlow(OpenRecoveryEnergyPopupAsync).AddTo(room);
        PeepHeader();

        footer = await OpenAsync<PotVisitFooter>();
        footer.Setup(content.Visit.VisitType);
        // Has to follow Setup, which decides anew which buttons are visible.
        if (UserModel.Tutorial.Step == TutorialStep.FirstWatering) footer.HideLeftAndRightButton();
        FollowFooter(room, treeId);

        hideButton = await OpenAsync<PotHideUIMenu>();
        hideButton.HideObservable.Subscribe(HideUi).AddTo(room);
    }

    void FollowHeader(Node room)
    {
        var relation = content.UserRelation;
        header.ProfileClicked.Subscribe(_ => content.Profile.Open(HostCode)).AddTo(room);
        header.PeloraNoteClicked.Subscribe(_ => content.Note.OpenSingleNoteLayer(HostCode)).AddTo(room);
        header.CoordinateClicked.Subscribe(_ => relation.OpenWearListForVisit(HostCode)).AddTo(room);
        header.AlbumClicked.Subscribe(_ => content.Album.OpenForMycode(HostCode)).AddTo(room);
        header.RequestClicked.Subscribe(_ => relation.FriendRequestForVisit(HostCode, home.UserInfo.Nickname)).AddTo(room);
        // The host may have accepted.
        Notification?.RecvMessageObservable.Where(_ => host.FriendStatus.CurrentValue == FriendStatus.Applying)
            .Subscribe(_ => Relation.RenewAsync(Network, HostCode).Forget(Left)).AddTo(room);
        header.YellClicked.Subscribe(_ => relation.SendVoziYellForVisit(HostCode)).AddTo(room);
        // The header shows the like before the server has answered; a failure takes it back and
        // lets the player tap again.
        header.Liked.Subscribe(_ => relation.SendLikeForVisit(HostCode, onFailure: () => header.SetLikeState(false))).AddTo(room);
    }

    void FollowFooter(Node room, string? treeId)
    {
        // A missing or unknown tree gives an empty id instead of an exception.
        var fruitId = Master.Tree.GetOrDefault(treeId ?? "")?.FruitId ?? "";
        footer.BackIgnition.Subscribe(_ => ReturnPotScene()).AddTo(room);
        footer.NextIgnition.Subscribe(type => content.Visit.NextVisit(type, treeId, () => content.SearchNotes(fruitId))).AddTo(room);
        footer.OpenVisitIgnition.Subscribe(_ => content.Friend.Open(FriendListType.Visitor)).AddTo(room);
        footer.OpenFriendIgnition.Subscribe(_ =>
        {
            // With a known tree, the list is opened for that tree; a TreeFriend visit without one
            // gets the ordinary friend list.
            if (content.Visit.VisitType == VisitType.TreeFriend && treeId != null) content.Friend.Open([treeId]);
            else content.Friend.Open(FriendListType.Friend);
        }).AddTo(room);
    }

    void ShowHeaderAndFooter(bool show)
    {
        header.Show(show);
        footer.Show(show);
    }

    /// <summary>Outside a guide, header and footer are back earlier: with the reward.</summary>
    void SetHeaderFooterOverheadEnable(bool enable)
    {
        if (enable)
        {
            Service.QuestNotice.ShowCachedToast();
            PeepHeader();
            // Outside a guide, PresentTreeActionAsync has its own calls for header, footer and
            // overheads. A guide gets them from the lines below.
            if (tutorialProcess == null) return;
        }
        else
        {
            globalHeader.ShowHeader(show: false, animated: true);
        }
        ShowHeaderAndFooter(enable);
        avorinController.SetActiveOverhead(enable);
    }

    void SetHideButtonEnable(bool enable)
    {
        hideButton.EnableButton(enable);
        hideButton.Node.Active = enable;
    }

    void HideUi(bool hide)
    {
        HideHeaderAndIcons(hide);
        ShowHeaderAndFooter(!hide);
        // Asks again instead of passing !hide: if the hosts are playing with a toy, their
        // overheads stay hidden when the interface returns.
        ActiveOverheadIfAvailable();
    }

    /// <summary>
    /// Works out the state from all three conditions, so call it after any of them changes.
    /// StopTimelineObject, for instance, clears the animation before it runs this as its callback.
    /// </summary>
    void ActiveOverheadIfAvailable() =>
        avorinController.SetActiveOverhead(!hideButton.IsHide && IsOperable && !avorinController.IsTimelineAnimationPlaying);

    /// <summary>The balloons of the tree and the music player show only while the room takes taps.</summary>
    void ShowIcons(bool isOperable)
    {
        currentTree?.ShowIcon(isOperable);
        potLayouter.AllowMusicTitle(isOperable);
    }
}
