/*
 * Shows a player's profile and turns clicks into ProfileActionType values. Setup writes the fixed
 * parts once and subscribes to the parts that can change; these subscriptions are gathered in
 * following and replaced with the next profile. ShowButtons derives visibility and the footer from
 * the relation, the yell state and whether the player is hidden or blocked. Fixed and footer
 * buttons both raise selectedType, which the opener listens to; only the yell effect is played
 * here.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>One player, with the buttons that fit how the viewer stands with them. It follows the profile's changes.</summary>
[Screen(SubLayerType.Profile, LayerType.Middle, LayerStyle.Sheet)]
public sealed class ProfileLayer : AbstractSubLayer
{
    const double ShineDelay = 0.5;

    /// <summary>
    /// Captions of the footer buttons. They are looked up by index, so a type that is added to
    /// RelationButtons or CommonButtons needs an entry here, or ShowButtons throws.
    /// </summary>
    static readonly Dictionary<ProfileActionType, string> TypeToTitle = new()
    {
        [ProfileActionType.Gift] = "贈る",
        [ProfileActionType.RequestFriend] = "フレンド申請",
        [ProfileActionType.RequestCancelFriend] = "申請をやめる",
        [ProfileActionType.ApproveFriend] = "フレンドに\nなる",
        [ProfileActionType.FriendList] = "フレンド\nリスト",
        [ProfileActionType.PeloraNote] = "ノート",
        [ProfileActionType.EquipList] = "コーデ\nアイテム",
        [ProfileActionType.WishList] = "欲しいもの",
        [ProfileActionType.Album] = "アルバム",
        [ProfileActionType.Badge] = "バッジ",
    };

    /// <summary>
    /// The one footer button that depends on the relation. Every status that another player's
    /// profile can have needs an entry, as a missing one throws.
    /// </summary>
    static readonly Dictionary<FriendStatus, ProfileActionType> RelationButtons = new()
    {
        [FriendStatus.Friend] = ProfileActionType.Gift,
        [FriendStatus.NoneFriend] = ProfileActionType.RequestFriend,
        [FriendStatus.Applying] = ProfileActionType.RequestCancelFriend,
        [FriendStatus.Accepting] = ProfileActionType.ApproveFriend,
    };

    /// <summary>
    /// Stands in the order of display. The last entry is the one drawn without a dividing line.
    /// </summary>
    static readonly ProfileActionType[] CommonButtons =
    [
        ProfileActionType.PeloraNote, ProfileActionType.EquipList, ProfileActionType.WishList, ProfileActionType.Album,
        ProfileActionType.Badge,
    ];

    [FromTemplate] ProfileMycodeItem mycodeItem = null!;
    [FromTemplate] Label userNameLabel = null!;
    [FromTemplate] Node welcomMessageObject = null!;
    [FromTemplate] Label welcomMessageLabel = null!;
    [FromTemplate] Color messageColor;
    [FromTemplate] Color hintColor;
    [FromTemplate] Q7Image badgeThumb = null!;
    [FromTemplate] Node badgeNone = null!;
    [FromTemplate] Label levelLabel = null!;
    [FromTemplate] Node smallReceivedLikeButton = null!;
    [FromTemplate] Label smallReceivedLikeLabel = null!;
    [FromTemplate] ProfileFriendItem friendItem = null!;
    [FromTemplate] Q7RawImage pelorin1Thumb = null!;
    [FromTemplate] Q7RawImage pelorin2Thumb = null!;
    [FromTemplate] Label pelorin1NameLabel = null!;
    [FromTemplate] Label pelorin2NameLabel = null!;
    [FromTemplate] Label commentLabel = null!;
    [FromTemplate] Node noComment = null!;
    [FromTemplate] Node subFooter = null!;
    [FromTemplate] Node buttonVisit = null!;
    [FromTemplate] Node buttonProfileEdit = null!;
    [FromTemplate] Node buttonVoziYell = null!;

    /// <summary>The yell button's looks, in the order of its states.</summary>
    [FromTemplate] Node[] buttonVoziYells = [];

    [FromTemplate] YellEffect effectVoziYell = null!;
    [FromTemplate] Node buttonFleaMarketVisit = null!;
    [FromTemplate] Node closeFleaMarketVisit = null!;
    [FromTemplate] Node buttonRoot = null!;
    [FromTemplate] Q7Button buttonTemplate = null!;
    [FromTemplate] ProfileTypeSpriteHolder spriteHolder = null!;

    /// <summary>The buttons that are always the same.</summary>
    [FromTemplate] List<Choice> choices = [];

    readonly Signal<ProfileActionType> selectedType = new();
    /// <summary>
    /// Subscriptions to the profile shown now. They end with the next Setup or with the layer,
    /// whereas those made in OnCreate last as long as the layer.
    /// </summary>
    readonly CompositeDisposable following = [];
    bool hideFriendButton, hideVisitButton, isTutorialCompleted;

    public IProfileData Profile { get; private set; } = null!;
    public Observable<ProfileActionType> SelectTypeObservable => selectedType;
    public Observable<Unit> CopyMycodeObservable => mycodeItem.CopyClicked;

    /// <summary>
    /// May be called again on an open layer. Profile and the three flags must be set before the
    /// subscriptions, because ShowWelcome and ShowButtons read them as soon as a value arrives.
    /// </summary>
    public void Setup(IProfileData profile, bool hideFriendButton, bool hideVisitButton, bool isTutorialCompleted)
    {
        Profile = profile;
        this.hideFriendButton = hideFriendButton;
        this.hideVisitButton = hideVisitButton;
        this.isTutorialCompleted = isTutorialCompleted;
        // Clear ends the old subscriptions but leaves the collection usable, which Dispose would
        // not. Without it, the former profile would go on writing to the labels.
        following.Clear();

        effectVoziYell.Node.Active = false;
        buttonProfileEdit.Active = smallReceivedLikeButton.Active = profile.Myself;
        mycodeItem.Setup(profile.Myself, profile.Mycode);
        levelLabel.Text = $"Lv.{profile.Level}";
        smallReceivedLikeLabel.Text = $"いいね: {profile.TotalReceivedLikeCount.ToGrouped()}";
        pelorin1Thumb.SetTextureAsync(profile.Avorin1ThumbUrl, setNativeSize: false);
        pelorin2Thumb.SetTextureAsync(profile.Avorin2ThumbUrl, setNativeSize: false);
        friendItem.Follow(profile).AddTo(following);
        profile.UserName.SubscribeToText(userNameLabel).AddTo(following);
        profile.AvorinName1.SubscribeToText(pelorin1NameLabel).AddTo(following);
        profile.AvorinName2.SubscribeToText(pelorin2NameLabel).AddTo(following);
        profile.UserIntroduction.Subscribe(ShowIntroduction).AddTo(following);
        profile.WelcomeMessage.Subscribe(ShowWelcome).AddTo(following);
        profile.BadgeId.Subscribe(id => ShowBadgeAsync(id).Forget(Gone)).AddTo(following);
        // Status and yell state only trigger the redraw here; ShowButtons reads them itself. Only
        // the joined flag is passed on, true if either hiding or blocking applies.
        profile.FriendStatus
            .CombineLatest(profile.YellButtonStatus, profile.IsBlocking, profile.IsLockDown, (_, _, hides, blocks) => hides || blocks)
            .Subscribe(ShowButtons).AddTo(following);
    }

    protected override void OnCreate()
    {
        following.AddTo(this);
        foreach (var choice in choices) choice.Button.Clicked.Subscribe(_ => selectedType.Raise(choice.Type)).AddTo(this);
        // The effect starts on the click itself, without waiting for what the opener does with the
        // choice.
        selectedType.Where(type => type == ProfileActionType.VoziYell).Subscribe(_ => effectVoziYell.Play()).AddTo(this);
    }

    async Task ShowBadgeAsync(string badgeId)
    {
        badgeThumb.ShowBadge(badgeId, badgeNone);
        // The badge is there at once, and its shine follows half a second later.
        await Wait.Seconds(ShineDelay, Gone);
        badgeThumb.Node.Get<Shine>()!.Play();
    }

    void ShowIntroduction(string text)
    {
        commentLabel.Text = text;
        // Text of nothing but spaces or line breaks counts as no comment.
        noComment.Active = string.IsNullOrWhiteSpace(text);
    }

    void ShowWelcome(string message)
    {
        var isEmpty = string.IsNullOrWhiteSpace(message);
        // An empty message hides the bubble on another's profile. On the own one it stays and
        // shows a hint in its own colour, so that the player learns that they can write there.
        welcomMessageObject.Active = !isEmpty || Profile.Myself;
        welcomMessageLabel.Text = isEmpty ? "ウェルカムメッセージが書けるよ" : message;
        welcomMessageLabel.Color = isEmpty ? hintColor : messageColor;
    }

    /// <param name="isKeptAway">The viewer hides or blocks the player, and is offered nothing.</param>
    void ShowButtons(bool isKeptAway)
    {
        var status = Profile.FriendStatus.CurrentValue;
        // Market buttons are kept from the own profile and until the tutorial is done, by treating
        // the market as closed: neither the open nor the sold out button then shows.
        var market = Profile.Myself || !isTutorialCompleted ? FleaMarketStatus.FleaMarketClose : Profile.FleaMarketStatus;
        buttonVisit.Active = !hideVisitButton && !Profile.Myself;
        buttonVoziYell.Active = status == FriendStatus.Friend;
        // The state's number is the index of its look, so state 1 shows the second node and hides
        // the others. The template's order must match the enum.
        foreach (var (index, look) in buttonVoziYells.Index()) look.Active = index == (int)Profile.YellButtonStatus.CurrentValue;
        buttonFleaMarketVisit.Active = market == FleaMarketStatus.FleaMarketOpen;
        closeFleaMarketVisit.Active = market == FleaMarketStatus.FleaMarketSoldOut;
        // Comes after the buttons above are set, because the footer looks at its children and
        // hides when none of them is on.
        subFooter.Active = !isKeptAway && subFooter.Children.Any(button => button.Active);

        buttonRoot.Active = !isKeptAway;
        // The own profile offers the friend list instead, so its status is never looked up in
        // RelationButtons.
        var relation = Profile.Myself ? ProfileActionType.FriendList : RelationButtons[status];
        // Five buttons if the friend button is hidden, otherwise six with the relation's in front.
        foreach (var (button, type) in buttonTemplate.Repeat(hideFriendButton ? CommonButtons : CommonButtons.Prepend(relation)))
        {
            var caption = button.Node.Find("txt")!.Get<Label>()!;
            caption.Text = TypeToTitle[type];
            // Replaces the plain caption by one that follows the count, for example バッジ with 12
            // below it. The subscription is tied to the button, not to the layer.
            if (type == ProfileActionType.Badge)
                Profile.BadgeCount.Select(count => $"{TypeToTitle[type]}\n{count}").SubscribeToText(caption).AddTo(button);
            button.Node.Find("frame")!.Active = type == ProfileActionType.Badge;
            button.Node.Find("line")!.Active = type != CommonButtons[^1];
            button.Node.Find("icon")!.Get<Image>()!.Sprite = spriteHolder.Get(type);
            button.Clicked.Subscribe(_ => selectedType.Raise(type)).AddTo(button);
        }
    }

    /// <summary>
    /// Pairs a button of the template with the type that it reports, so a fixed button needs no
    /// code of its own.
    /// </summary>
    sealed class Choice
    {
        [FromTemplate] public ProfileActionType Type { get; init; }
        [FromTemplate] public Q7Button Button { get; init; } = null!;
    }
}
