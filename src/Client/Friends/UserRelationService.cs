/*
 * Joins the models, the public handlers and the scene's other features. The profile and the friend
 * list call back with an action, and two dispatchers turn it into a flow, a call on a handler, or
 * a signal that a feature outside can answer. Flows run detached through Start and are tied to the
 * life of the service. The handlers share their models with this class, so a yell from a profile
 * and one from the list go through the same yellModel. The constructor builds the models first,
 * then the handlers that take them, then the subscriptions.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Visit;

/// <summary>
/// A scene's one way to friends and profiles. It carries out what rows and profiles ask for, or reports it for other features.
/// </summary>
public sealed partial class UserRelationService : AbstractHandler
{
    /// <summary>A visit has begun to change the scene within this time after its call, or has failed.</summary>
    const double VisitStartSeconds = 0.5;

    readonly SoundHandler sound;
    readonly ProfileModel profileModel;
    readonly FriendModel friendListModel;
    readonly FriendTagModel friendTagModel;
    readonly YellModel yellModel;
    readonly LikeModel likeModel;
    readonly WearListHandler wearList;
    /// <summary>
    /// Handed to FriendHandler; this class doesn't raise it itself, unlike the signals below.
    /// </summary>
    readonly Signal<Unit> randomVisit = new();
    /// <summary>
    /// The parts have no names here. The public observables name them, and must keep the same
    /// order.
    /// </summary>
    readonly Signal<(string, long, VisitType)> visit = new();
    readonly Signal<(string, long, VisitType, string?)> visitTreeFriend = new();
    readonly Signal<(string, bool)> visitStore = new();
    readonly Signal<string> mycodeVisit = new(), openAlbum = new(), openPeloraNote = new(), blockUser = new(), parting = new();
    readonly Signal<IProfileData> openFruitCollection = new(), openPresent = new(), openWish = new();
    readonly Signal<(FriendUserInfo, IReadOnlyList<Reward>)> receiveInvitation = new();

    /// <param name="visitProfileData">The host, in a visit. It follows the changes of the relation, and ends with this service.</param>
    public UserRelationService(
        SceneType sceneType, IAppHandlers handlers, SoundHandler sound, ProfileData? visitProfileData) : base(handlers)
    {
        this.sound = sound;
        wearList = new WearListHandler(handlers).AddTo(this);
        // Must be set before FriendModel and FriendHandler are built, as they take the field's
        // value at that moment and would otherwise get null.
        yellModel = new(Network, UserModel.OwnItem);
        likeModel = new(Network);
        profileModel = new ProfileModel(Network, UserModel.Account, visitProfileData).AddTo(this);
        friendListModel = new FriendModel(
            Network, Master.Item, LocalData, TemporaryData, UserModel.Notice, yellModel, sceneType == SceneType.PotVisit).AddTo(this);
        friendTagModel = new(Network, UserModel.Account);
        // The handler gets ProfileAction as its callback, so the buttons of a profile end up in
        // the dispatcher below. The friend list does the same with FriendListAction.
        Profile = new ProfileHandler(profileModel, handlers, ProfileAction).AddTo(this);
        Friend = new FriendHandler(friendListModel, friendTagModel, yellModel, handlers, FriendListAction, randomVisit).AddTo(this);
        Like = new LikeHandler(likeModel, handlers).AddTo(this);

        UserModel.Account.NameInfo.Subscribe(profileModel.UpdateOwnNames).AddTo(this);
        // Items of other categories are passed over. The badges are counted afresh instead of
        // adding one, so the number agrees with what the badge selection lists.
        UserModel.OwnItem.AddSubject.Where(item => Master.Item.GetCategory(item.Id) == ItemCategory.Badge)
            .Subscribe(_ => profileModel.UpdateOwnBadgeCount(OwnBadges.Count())).AddTo(this);
        // Yells are limited by the day, so without this an open profile would go on showing the
        // numbers of the day before.
        TimeUtility.GetNewDayObservable().Subscribe(_ => Start(profileModel.RenewYellsAsync())).AddTo(this);
        // A profile can open the list through ProfileActionType.FriendList, which doesn't close
        // the profile. This does.
        Friend.OpenedListObservable.Subscribe(_ => Profile.Close()).AddTo(this);
        Friend.BulkRecvYellObservable.SubscribeFlow(BulkRecvVoziYellAsync).AddTo(this);
        Friend.ChangeTagObservable.SubscribeAwait(SaveTagEditAsync).AddTo(this);
    }

    public ProfileHandler Profile { get; }
    public FriendHandler Friend { get; }
    public LikeHandler Like { get; }

    public Observable<Unit> RandomVisitObservable => randomVisit;
    public Observable<string> MycodeVisitObservable => mycodeVisit;
    public Observable<(string Mycode, long VisitTime, VisitType Type)> VisitObservable => visit;
    public Observable<(string Mycode, long VisitTime, VisitType Type, string? TreeId)> VisitTreeFriendObservable => visitTreeFriend;
    public Observable<(string Mycode, bool IsFriend)> VisitStoreObservable => visitStore;
    public Observable<string> OpenAlbumObservable => openAlbum;
    public Observable<string> OpenPeloraNoteObservable => openPeloraNote;
    public Observable<IProfileData> OpenFruitCollectionObservable => openFruitCollection;
    public Observable<IProfileData> OpenPresentObservable => openPresent;
    public Observable<IProfileData> OpenWishObservable => openWish;

    /// <summary>The code of a player with whom the friendship has just been ended.</summary>
    public Observable<string> PartingObservable => parting;

    /// <summary>The code of a player who has just been hidden or blocked.</summary>
    public Observable<string> BlockUserObservable => blockUser;

    public Observable<(FriendUserInfo User, IReadOnlyList<Reward> Rewards)> ReceiveInvitationObservable => receiveInvitation;
    public Observable<(int Completed, int Pending)> UpdateInviteesNumObservable => friendListModel.UpdateInviteesNumObservable;

    public void VisitFleaMarketStore(string mycode, bool isFriend) => visitStore.Raise((mycode, isFriend));

    /// <summary>
    /// Returns at once, so whatever must follow a step belongs inside the flow, not after this
    /// call. A declined confirmation cancels its flow, and the cancelled task ends up here.
    /// </summary>
    void Start(Task flow) => flow.Forget(Gone);

    /// <summary>
    /// Called by ProfileHandler for a tapped button. Name and friend status are taken as they are
    /// at the tap, and a flow doesn't look at later changes of them. A type without a case does
    /// nothing.
    /// </summary>
    void ProfileAction(ProfileActionType type, IProfileData info)
    {
        var code = info.Mycode;
        var isFriend = info.FriendStatus.CurrentValue == FriendStatus.Friend;
        switch (type)
        {
            case ProfileActionType.Other: Start(OpenProfileOtherMenuAsync(info)); break;
            case ProfileActionType.Edit: Start(OpenEditProfileAsync(info)); break;
            // A profile passes 0 as the time of the visit, where a list row gives its own. A
            // friend yields (code, 0, Friend), any other status (code, 0, Random).
            case ProfileActionType.Visit: visit.Raise((code, 0, isFriend ? VisitType.Friend : VisitType.Random)); break;
            // The guard is tried first. If SelectedUser answers true, the profile just closes;
            // otherwise the next case asks for the present screen. The case without a guard has to
            // stay second.
            case ProfileActionType.Gift when Friend.SelectedUser(info): Profile.Close(); break;
            case ProfileActionType.Gift: openPresent.Raise(info); break;
            // No toast here, in contrast to a request made during a visit.
            case ProfileActionType.RequestFriend: Start(FriendRequestAsync(code, info.UserName.CurrentValue, toast: false)); break;
            case ProfileActionType.RequestCancelFriend: Start(FriendRequestCancelAsync(code)); break;
            case ProfileActionType.ApproveFriend: Start(FriendRequestAcceptAsync(code)); break;
            case ProfileActionType.PeloraNote: openPeloraNote.Raise(code); break;
            case ProfileActionType.FriendList: Friend.Open(FriendListType.Friend); break;
            case ProfileActionType.WishList: openWish.Raise(info); break;
            // The profile is already at hand, so it goes straight to the handler, without the
            // loading that OpenWearListAsync does for a bare code.
            case ProfileActionType.EquipList: wearList.Open(info); break;
            case ProfileActionType.Album: openAlbum.Raise(code); break;
            case ProfileActionType.Badge: openFruitCollection.Raise(info); break;
            case ProfileActionType.VoziYell: Start(SendVoziYellAsync(code, toast: true)); break;
            case ProfileActionType.SelectFriendTag: Start(OpenFriendTagSelectorAsync(info)); break;
            case ProfileActionType.FriendPoint: Start(OpenFriendPointAsync(info)); break;
            case ProfileActionType.ReceivedLike: Like.OpenReceivedLikePopup(); break;
            case ProfileActionType.FleaMarketVisit: VisitFleaMarketStore(code, isFriend); break;
            case ProfileActionType.Pelorin1Profile: Start(OpenPelorinProfileAsync(info, index: 0)); break;
            case ProfileActionType.Pelorin2Profile: Start(OpenPelorinProfileAsync(info, index: 1)); break;
        }
    }

    /// <summary>
    /// The counterpart of ProfileAction for the rows of the friend list. Code and name come from
    /// the row, not from the relation.
    /// </summary>
    void FriendListAction(FriendActionType type, LayoutData row)
    {
        var code = row.User.MyCode;
        var name = row.User.Nickname;
        switch (type)
        {
            case FriendActionType.Profile: Profile.Open(code); break;
            // This and the return visit raise the same signal; only the type tells them apart.
            case FriendActionType.FriendVisit: visit.Raise((code, row.VisitTime, VisitType.Friend)); break;
            case FriendActionType.ReturnVisit: visit.Raise((code, row.VisitTime, VisitType.Return)); break;
            case FriendActionType.Delete: Start(DeleteFriendAsync(code, name)); break;
            case FriendActionType.RequestCancel: Start(FriendRequestCancelAsync(code)); break;
            case FriendActionType.Accept: Start(FriendRequestAcceptAsync(code)); break;
            case FriendActionType.Reject: Start(FriendRequestRejectAsync(code)); break;
            case FriendActionType.Request: Start(FriendRequestAsync(code, name, toast: false)); break;
            case FriendActionType.UnBlock: Start(UnBlockUserAsync(code, name)); break;
            // Sending and returning are the same call to the server. The list asks for no toast.
            case FriendActionType.SendVozi or FriendActionType.ReturnVozi: Start(SendVoziYellAsync(code, toast: false)); break;
            // A row that offers this must hold a yell; without one this throws before the flow
            // starts.
            case FriendActionType.ReciveVozi: Start(RecvVoziYellAsync(row.Yell!.YellId!)); break;
            case FriendActionType.UnlockDown: Start(UnLockDownUserAsync(code, name)); break;
            case FriendActionType.ReceiveInvitation: receiveInvitation.Raise((row.User, Friend.GetReceiveInvitationRewards)); break;
            case FriendActionType.AnyoneVisit: mycodeVisit.Raise(code); break;
            // Rows of this type count as friends without a look at the relation, while a profile
            // passes its current status.
            case FriendActionType.FleaMarketFriendVisit: VisitFleaMarketStore(code, isFriend: true); break;
            case FriendActionType.TreeFriendVisit: Start(VisitTreeFriendAsync(row)); break;
        }
    }

    /// <summary>Only the list stays in view for the change of scene. If none follows, the rest comes back.</summary>
    async Task VisitTreeFriendAsync(LayoutData row)
    {
        LayerHandler.SetActiveLayer(active: false, SubLayerType.FriendListLayer);
        visitTreeFriend.Raise((row.User.MyCode, row.VisitTime, VisitType.TreeFriend, friendListModel.GetTreeId()));
        // Waits once before the first look, to give the visit time to begin. If loading ends after
        // 0.7 seconds, the look at 0.5 goes on waiting and the one at 1.0 ends the loop. If the
        // service ends first, the wait is cancelled and the layers aren't brought back.
        do await Wait.Seconds(VisitStartSeconds, Gone);
        while (LayerHandler.AlreadyLoading() || LayerHandler.ExistsCurtain());
        LayerHandler.SetActiveLayer(active: true, SubLayerType.FriendListLayer);
    }

    async Task OpenProfileOtherMenuAsync(IProfileData info)
    {
        var menu = await OpenAsync<ProfileOptionLayer>();
        var isFriend = info.FriendStatus.CurrentValue == FriendStatus.Friend;
        // The menu gets plain values, so a relation that changes while it is open doesn't reach it
        // this way.
        menu.Setup(isFriend, info.IsBlocking.CurrentValue, info.IsLockDown.CurrentValue, info.Myself);
        var option = await menu.ChooseAsync();

        var code = info.Mycode;
        // Read after the choice, so that the questions carry the name the player has by then.
        var name = info.UserName.CurrentValue;
        // The flows are awaited, since the menu already runs under Start. A declined confirmation
        // therefore cancels this method too, and a line after the switch wouldn't run.
        switch (option)
        {
            case ProfileOption.ReceivedLike: Like.OpenReceivedLikePopup(); break;
            case ProfileOption.EditProfile: await OpenEditProfileAsync(info); break;
            case ProfileOption.FriendPoint: await OpenFriendPointAsync(info); break;
            case ProfileOption.FriendTag: await OpenFriendTagSelectorAsync(info); break;
            case ProfileOption.FriendDelete: await DeleteFriendAsync(code, name); break;
            case ProfileOption.Block: await BlockUserAsync(code, name); break;
            case ProfileOption.Unblock: await UnBlockUserAsync(code, name); break;
            case ProfileOption.LockDown: await LockDownUserAsync(code, name); break;
            case ProfileOption.UnlockDown: await UnLockDownUserAsync(code, name); break;
            case ProfileOption.Report: await ReportUserAsync(code); break;
        }
    }
}
