/*
 * Sets up the buttons for a visit and turns their taps into streams. Setup picks the one list
 * button to show and gives the left, centre and right buttons a destination each; all three feed
 * the same signal, with their own type as its value. It adds subscriptions at each call, so it is
 * meant to run once per instance: after a second call one tap would raise twice. Later changes of
 * the count go through UpdateItemNumText alone.
 */
namespace Varnel.Ostrel.Fleamarket;

/// <summary>The buttons at another's store. The middle one goes on in the way in which the player came.</summary>
[Screen(SubLayerType.FleaMarketVisitFooter, LayerType.Middle, LayerStyle.Page)]
public sealed class FleaMarketVisitFooter : AbstractSubLayer
{
    /// <summary>
    /// Distance and duration of the centre button's swing. The tween moves the button's parent, and
    /// as a yoyo it also comes back.
    /// </summary>
    const float BounceY = -120;
    const double BounceTime = 1;

    [FromTemplate] Q7Button backButton = null!, updateButton = null!;
    [FromTemplate] Q7Button leftButton = null!, centerButton = null!, rightButton = null!;
    [FromTemplate] Q7Button friendButton = null!, favouriteStoreButton = null!, visitedStoreButton = null!;
    [FromTemplate] Label itemNumText = null!;
    [FromTemplate] Sprite iconRandom = null!, iconFriend = null!, iconSelf = null!;

    readonly Signal<FleaMarketVisitType> next = new();

    public override bool IgnoreBack => true;
    public Observable<Unit> BackIgnition => backButton.Clicked;
    public Observable<Unit> UpdateIgnition => updateButton.Clicked;
    public Observable<Unit> OpenFriendIgnition => friendButton.Clicked;
    public Observable<Unit> OpenFavouriteStoreIgnition => favouriteStoreButton.Clicked;
    public Observable<Unit> OpenVisitedStoreIgnition => visitedStoreButton.Clicked;

    /// <summary>The kind of the next store; <c>None</c> is the own one.</summary>
    public Observable<FleaMarketVisitType> NextIgnition => next;

    public void Setup(FleaMarketVisitType visitType, bool useFavouriteVisitFooter, int currentItemNum, int maxItemNum)
    {
        var isFriend = visitType == FleaMarketVisitType.Friend;
        // Exactly one of these three shows: the favourites' button whenever the flag is set,
        // otherwise the friends' after a friend visit and the visited stores' after any other.
        friendButton.Node.Active = isFriend && !useFavouriteVisitFooter;
        visitedStoreButton.Node.Active = !isFriend && !useFavouriteVisitFooter;
        favouriteStoreButton.Node.Active = useFavouriteVisitFooter;
        SetupButton(leftButton, FleaMarketVisitType.None);
        // For Random the three lead home, to a random store and to a friend's; for Friend the last
        // two swap. For None the centre leads home, like the left.
        SetupButton(centerButton, visitType);
        SetupButton(rightButton, isFriend ? FleaMarketVisitType.Random : FleaMarketVisitType.Friend);
        ((Box)centerButton.Node.Parent!).TweenShiftY(BounceY, BounceTime).Ease(Ease.InOutSine).Yoyo();
        UpdateItemNumText(currentItemNum, maxItemNum);
    }

    public void UpdateItemNumText(int current, int max) => itemNumText.Text = $"{current}/{max}";

    void SetupButton(Q7Button button, FleaMarketVisitType type)
    {
        // Any type other than Random and Friend gets the look of the way home, so a new member of
        // the enumeration needs a case here, or it would raise its own type under that label.
        var (icon, label) = type switch
        {
            FleaMarketVisitType.Random => (iconRandom, "きままに"),
            FleaMarketVisitType.Friend => (iconFriend, "フレンド"),
            _ => (iconSelf, "かえる"),
        };
        // Both children are found by name, so renaming top_txt or top_icon in a button's template
        // makes Setup fail here.
        button.Node.Find("top_txt")!.Get<Label>()!.Text = label;
        button.Node.Find("top_icon")!.Get<Image>()!.Sprite = icon;
        button.Clicked.Subscribe(_ => next.Raise(type)).AddTo(this);
    }
}
