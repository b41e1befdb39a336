/*
 * Creates the feature handlers of the hub and wires the events of one to the methods of another.
 * The constructor builds those needed at once, then JoinFeatures and FollowRoom subscribe to them,
 * so a handler must exist before either runs. Stories, Catalog and WateringEvent wait for their
 * first use instead. Handlers and subscriptions are tied to this object by AddTo and end with it,
 * while the room's plain events are not unhooked. An invitation travels from UserRelation through
 * the invites handler and comes back as an answer to RespondInvitationAsync.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Catalog;
using Varnel.Ostrel.Events;
using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Invites;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Presents;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Settings;
using Varnel.Ostrel.Visit;

/// <summary>The features that can be opened from the own room, joined where one leads to another.</summary>
public sealed partial class HubFeatures : AbstractHandler
{
    readonly AssetHandler asset;
    readonly AwsFileUploader uploader;
    readonly PotOperator room;
    readonly TimelineService fureaiPauseTemplate;
    readonly SnsHandler sns;
    readonly ItemHistoryHandler itemHistory;
    readonly GiftboxHandler giftbox;
    readonly UserInviteHandler invites;
    readonly Signal<Unit> sharing = new();

    /// <param name="fureaiPauseTemplate">Poses the avatars for the day's photos, which are shot in this room.</param>
    public HubFeatures(IApplicationProvider app, PotOperator room, TimelineService fureaiPauseTemplate) : base(app)
    {
        asset = app.Asset;
        uploader = app.AwsUploader;
        this.room = room;
        this.fureaiPauseTemplate = fureaiPauseTemplate;
        Content = new CommonContentHandler(app, asset, app.Sound, room.TreeObject).AddTo(this);
        Settings = new SettingHandler(app, app.Sound.Volume, OnMenuButton).AddTo(this);
        Announcements = new AnnouncementHandler(app, Service.DeepLinkAction).AddTo(this);
        Quests = new QuestHandler(app).AddTo(this);
        sns = new SnsHandler(app).AddTo(this);
        itemHistory = new ItemHistoryHandler(app).AddTo(this);
        // Takes itemHistory as an argument, so the history must be created first.
        giftbox = new GiftboxHandler(app, itemHistory).AddTo(this);
        invites = new UserInviteHandler(app).AddTo(this);
        // Both calls read Content, and JoinFeatures also reads Settings, Quests, giftbox and
        // invites, so they come after the assignments above.
        JoinFeatures();
        FollowRoom();
    }

    public CommonContentHandler Content { get; }
    public SettingHandler Settings { get; }
    public AnnouncementHandler Announcements { get; }
    public QuestHandler Quests { get; }
    /// <summary>
    /// The backing field keeps the first handler, so the subscriptions in CreateStoriesHandler are
    /// made once however often this is read.
    /// </summary>
    public MemoriesStoryHandler Stories => field ??= CreateStoriesHandler();
    public bool IsMainMenuOpen => LayerHandler.Find<MainMenuLayer>() != null;

    /// <summary>The avatars are about to share fruit, for which the room must be in view.</summary>
    public Observable<Unit> SharingObservable => sharing;

    CatalogHandler Catalog => field ??= new CatalogHandler(Handlers).AddTo(this);
    WateringEventHandler WateringEvent => field ??= new WateringEventHandler(Handlers, asset.RawImage).AddTo(this);

    void JoinFeatures()
    {
        Settings.NgWordSubject.Subscribe(_ => Content.Note.OpenNgWordLayer()).AddTo(this);
        Observable.Merge(itemHistory.OpenProfileObservable, giftbox.OpenProfileObservable).Subscribe(OpenProfile).AddTo(this);
        // A plain assignment, not a subscription: assigning another callback later would replace
        // this one.
        Content.Present.OnOpenGiftBox = giftbox.OpenGiftboxList;
        Content.Present.UpdateItemObservable.Subscribe(_ => itemHistory.SendPresent()).AddTo(this);
        Quests.HintButtonObservable.Subscribe(hint => OnHintButton(hint.Type, hint.Text)).AddTo(this);

        invites.OpenFriendListObservable.Subscribe(Content.Friend.Open).AddTo(this);
        // Passes the counts of completed and pending invitees on, so the campaign's numbers follow
        // what the friends' side learns.
        Content.UserRelation.UpdateInviteesNumObservable.Subscribe(count => invites.UpdateInviteesNum(count.Completed, count.Pending))
            .AddTo(this);
        Content.UserRelation.ReceiveInvitationObservable.SubscribeFlow(ReceiveInvitationAsync).AddTo(this);
    }

    void FollowRoom()
    {
        // Each stay has an operator of its own, which raises nothing once the hub has gone.
        room.OnOpenProfile += OpenProfile;
        room.OnOpenFriend += Content.Friend.Open;
        room.OnOpenWaterNote += tree => Content.Note.OpenWaterNote(tree);
        room.OnOpenHarvestNote += (tree, fruit) => Content.Note.OpenHarvestNote(tree, fruit);
    }

    MemoriesStoryHandler CreateStoriesHandler()
    {
        var stories = new MemoriesStoryHandler(Handlers, asset, uploader, room, fureaiPauseTemplate).AddTo(this);
        stories.RandomVisitObservable.Subscribe(_ => Content.Visit.RandomVisit()).AddTo(this);
        stories.OpenAlbumObservable.Subscribe(Content.Album.OpenForEdit).AddTo(this);
        stories.OpenProfileObservable.Subscribe(OpenProfile).AddTo(this);
        // Subscribed here and not in JoinFeatures, because naming Stories there would create the
        // handler at start-up.
        Content.UserRelation.BlockUserObservable.Subscribe(stories.UpdateOnBlock).AddTo(this);
        return stories;
    }

    /// <summary>
    /// The invites handler gets a callback instead of the code to answer with: it passes in the
    /// player's choice and gets back whether the answer went through.
    /// </summary>
    Task ReceiveInvitationAsync((FriendUserInfo User, IReadOnlyList<Reward> Rewards) invitation) => invites
        .ReceiveInvitationAsync(invitation.User, invitation.Rewards, accepts => RespondInvitationAsync(invitation.User.MyCode, accepts));

    /// <summary>False if the answer came too late or didn't reach the server.</summary>
    async Task<bool> RespondInvitationAsync(string mycode, bool isAccept)
    {
        // Both times are Unix milliseconds and the limit itself still counts: with a limit of
        // 5000, an answer at 5000 is sent and one at 5001 is late. A late refusal isn't sent
        // either.
        if (Content.Friend.GetReceiveInvitationLimit < TimeUtility.GetCurrentUnixTimestampMillis())
        {
            // The message is awaited first, so the notice and the friends' layer go after it.
            await NotifyAsync(title: "", "招待期間が終了しました", layer: LayerType.Middle);
            await UserModel.Notice.RemoveAsync(NoticeType.InviteReceive);
            Content.Friend.Close();
            return false;
        }
        // WaitAsync stops the waiting when the hub goes, not the request itself. On false the
        // friends' layer stays open.
        if (!await Content.UserRelation.TryRespondInvitation(mycode, isAccept).WaitAsync(Gone)) return false;

        // A refusal leaves the layer open, as the player may have more to do there.
        if (isAccept) Content.Friend.Close();
        return true;
    }
}
