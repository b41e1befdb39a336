/*
 * Shows the host's name, message, badge and rank, and turns taps on its buttons into observables
 * that PotVisitScene acts on. OnCreate wires what lasts as long as the layer; Setup fills in one
 * host and follows that host's friend and yell status, so those buttons change while the room is
 * open. Only the yell effect and the liked look are handled here, at the tap itself. Whether a
 * friend request can be tapped depends on both the friend status and a running guide, so each is
 * remembered for when the other changes.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.VoziYell;

/// <summary>Tells whose room this is, and holds the buttons that concern the host.</summary>
[Screen(SubLayerType.PotVisitHeader, LayerType.Back, LayerStyle.Toast)]
public sealed class PotVisitHeader : AbstractSubLayer
{
    [FromTemplate] Q7Button userInfoButton = null!;
    [FromTemplate] Q7Button profileButton = null!;
    [FromTemplate] Q7Button peloraNoteButton = null!;
    [FromTemplate] Q7Button coordinateButton = null!;
    [FromTemplate] Q7Button albumButton = null!;
    [FromTemplate] Q7Button requestButton = null!;
    [FromTemplate] Node requestPop = null!;
    [FromTemplate] Q7Button voziYellButton = null!;

    /// <summary>One look for each <see cref="SendButtonStatus"/>.</summary>
    [FromTemplate] Node[] voziYellButtons = [];
    [FromTemplate] YellEffect effectVoziYell = null!;
    [FromTemplate] Label nameLabel = null!;
    [FromTemplate] Node tweetMessageBar = null!;
    [FromTemplate] Label onewordLabel = null!;
    [FromTemplate] Q7Image badgeThumb = null!;
    [FromTemplate] FriendTagItem tagItem = null!;
    [FromTemplate] FriendMedal friendRankIcon = null!;
    [FromTemplate] Q7Button likeButton = null!;
    [FromTemplate] ToggledGraphic likeStateToggle = null!;
    [FromTemplate] YellEffect effectSendLike = null!;

    /// <summary>
    /// What is subscribed for the present host: emptied by each Setup, and disposed of with the
    /// layer.
    /// </summary>
    readonly CompositeDisposable following = [];
    readonly Signal<Unit> liked = new();
    bool isLiked, canRequest, isGuided;

    public Observable<Unit> ProfileClicked => profileButton.Clicked.Merge(userInfoButton.Clicked);
    public Observable<Unit> PeloraNoteClicked => peloraNoteButton.Clicked;
    public Observable<Unit> CoordinateClicked => coordinateButton.Clicked;
    public Observable<Unit> AlbumClicked => albumButton.Clicked;
    public Observable<Unit> RequestClicked => requestButton.Clicked;
    public Observable<Unit> YellClicked => voziYellButton.Clicked;

    /// <summary>The like button has been tapped while the room wasn't liked yet.</summary>
    public Observable<Unit> Liked => liked;

    public override bool IgnoreBack => true;
    protected override float InTransitionDuration => 0.3f;
    protected override float OutTransitionDuration => 0.25f;

    /// <param name="isHarvest">The tree bears fruit, which only friends may pick.</param>
    public void Setup(IProfileData host, bool isHarvest, bool isLiked, bool isTutorial)
    {
        likeButton.Node.Active = !isTutorial;
        SetLikeState(isLiked);
        // Name, message and badge are read once here; only the two statuses below are followed.
        nameLabel.Text = host.UserName.CurrentValue;
        onewordLabel.Text = host.WelcomeMessage.CurrentValue;
        tweetMessageBar.Active = onewordLabel.Text != "";
        badgeThumb.ShowBadge(host.BadgeId.CurrentValue);

        friendRankIcon.Follow(host.Mycode);
        tagItem.Follow(host.Mycode);

        // Without this, a second Setup would leave the former host's status driving the same
        // buttons.
        following.Clear();
        host.FriendStatus.Subscribe(status => UpdateFriendStatus(status, isHarvest)).AddTo(following);
        host.YellButtonStatus.Subscribe(UpdateYellButton).AddTo(following);
    }

    /// <summary>
    /// Changes the look and the remembered state but raises nothing, so a failed like can be taken
    /// back through it.
    /// </summary>
    public void SetLikeState(bool isLiked)
    {
        this.isLiked = isLiked;
        likeStateToggle.Set(isLiked);
    }

    /// <summary>For guides. Yell and like stay as they are.</summary>
    public void EnableButton(bool enable)
    {
        foreach (var button in new[] { userInfoButton, profileButton, albumButton, coordinateButton, peloraNoteButton })
            button.Interactable = enable;
        // Remembered because the friend status may change during a guide, and must not unlock the
        // request button then.
        isGuided = !enable;
        requestButton.Interactable = canRequest && enable;
    }

    protected override void OnCreate()
    {
        following.AddTo(this);
        voziYellButton.Clicked.Subscribe(_ => effectVoziYell.Play()).AddTo(this);
        // The state is checked at each tap: once liked, further taps do nothing until
        // SetLikeState(false) opens the way again.
        likeButton.Clicked.Where(_ => !isLiked).Subscribe(_ =>
        {
            effectSendLike.Play();
            // Comes before the signal, so that a subscriber who takes the like back at once has
            // the last word.
            SetLikeState(true);
            liked.Raise(Unit.Default);
        }).AddTo(this);
    }

    /// <summary>
    /// While Applying, the request button stays visible but locked and yell is hidden. Friend swaps
    /// the request button for yell.
    /// </summary>
    void UpdateFriendStatus(FriendStatus status, bool isHarvest)
    {
        var isFriend = status == FriendStatus.Friend;
        requestPop.Active = !isFriend && isHarvest;
        requestButton.Node.Active = !isFriend;
        canRequest = status == FriendStatus.NoneFriend;
        requestButton.Interactable = canRequest && !isGuided;
        voziYellButton.Node.Active = isFriend;
    }

    void UpdateYellButton(SendButtonStatus status)
    {
        // The status serves as the index, so the looks must lie in the order of the enum's values.
        // A status without a look hides them all.
        foreach (var (index, look) in voziYellButtons.Index()) look.Active = index == (int)status;
    }
}
