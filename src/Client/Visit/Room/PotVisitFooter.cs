/*
 * Offers the way back, up to three kinds of next visit and two lists of people beneath a visited
 * room. Setup picks a row of Choices by the present visit; that row decides how the three middle
 * buttons look and, kept in a field, which type NextIgnition raises on a tap. The footer opens
 * nothing itself: PotVisitScene subscribes to its observables and acts on them. Being visible and
 * taking taps are set apart: Setup, HideLeftAndRightButton and SetActiveAllButton show or hide
 * buttons, while EnableButton and the two methods after it lock or unlock them.
 */
namespace Varnel.Ostrel.Visit;

/// <summary>The way home, and the ways to the next room. The kind of the present visit stands in the middle.</summary>
[Screen(SubLayerType.PotVisitFooter, LayerType.Back, LayerStyle.Page)]
public sealed class PotVisitFooter : AbstractSubLayer
{
    const float BobY = -120;
    const double BobTime = 1;

    /// <summary>What the left, the centre and the right button lead to in each kind of visit.</summary>
    static readonly Dictionary<VisitType, VisitType[]> Choices = new()
    {
        [VisitType.None] = [VisitType.None, VisitType.None, VisitType.None],
        [VisitType.Random] = [VisitType.Friend, VisitType.Random, VisitType.Return],
        [VisitType.Return] = [VisitType.Random, VisitType.Return, VisitType.Friend],
        [VisitType.Friend] = [VisitType.Random, VisitType.Friend, VisitType.Return],
        [VisitType.TreeFriend] = [VisitType.None, VisitType.TreeFriend, VisitType.None],
    };

    [FromTemplate] Q7Button backButton = null!;
    [FromTemplate] Q7Button leftButton = null!;
    [FromTemplate] Q7Button centerButton = null!;
    [FromTemplate] Q7Button rightButton = null!;
    [FromTemplate] Q7Button visitorButton = null!;
    [FromTemplate] Q7Button friendButton = null!;
    [FromTemplate] Image treeFriendListImage = null!;
    [FromTemplate] Node nextTag = null!;
    [FromTemplate] Sprite iconRandom = null!, iconReturn = null!, iconFriend = null!, iconTreeFriend = null!, iconTreeFriendList = null!;

    readonly Signal<VisitType> next = new();
    /// <summary>
    /// Holds three entries even before Setup, so a button's index can always be looked up.
    /// </summary>
    VisitType[] choices = Choices[VisitType.None];

    public Observable<VisitType> NextIgnition => next;
    public Observable<Unit> BackIgnition => backButton.Clicked;
    public Observable<Unit> OpenVisitIgnition => visitorButton.Clicked;
    public Observable<Unit> OpenFriendIgnition => friendButton.Clicked;

    public Box BackButton => backButton.Box;

    public override bool IgnoreBack => true;

    /// <summary>
    /// The order must match the rows of Choices, as Setup and OnOpen pair buttons and types by
    /// position.
    /// </summary>
    Q7Button[] NextButtons => [leftButton, centerButton, rightButton];

    /// <summary>
    /// A kind without a row in Choices throws. Random, for example, puts Friend left, Random in the
    /// centre and Return right, and hides both list buttons.
    /// </summary>
    public void Setup(VisitType visitType)
    {
        choices = Choices[visitType];
        foreach (var (button, type) in NextButtons.Zip(choices))
        {
            var (label, icon) = LookOf(type);
            // None marks an empty place, so TreeFriend leaves only the centre button.
            button.Node.Active = type != VisitType.None;
            button.Node.Find("top_txt")!.Get<Label>()!.Text = label;
            button.Node.Find("top_icon")!.Get<Image>()!.Sprite = icon;
        }
        visitorButton.Node.Active = visitType == VisitType.Return;
        friendButton.Node.Active = visitType is VisitType.Friend or VisitType.TreeFriend;
        if (visitType == VisitType.TreeFriend) treeFriendListImage.Sprite = iconTreeFriendList;

        // Ends the bobbing of an earlier Setup, so that two tweens never move the same box.
        Tween.Kill(centerButton.Box);
        if (centerButton.Node.Active) centerButton.Box.TweenShiftY(BobY, BobTime).Ease(Ease.InOutSine).Yoyo();
    }

    public void EnableButton(bool enable)
    {
        Enable(back: enable, visits: enable);
        visitorButton.Interactable = enable;
        friendButton.Interactable = enable;
    }

    public void SetBackButtonOnly() => Enable(back: true, visits: false);

    public void SetVisitButtonOnly() => Enable(back: false, visits: true);

    /// <summary>
    /// Call it after Setup, which would show the side buttons and start the bobbing again.
    /// </summary>
    public void HideLeftAndRightButton()
    {
        leftButton.Node.Active = false;
        rightButton.Node.Active = false;
        Tween.Kill(centerButton.Box);
    }

    /// <summary>
    /// Leaves the back button alone, and pays no heed to the kind of visit.
    /// </summary>
    public void SetActiveAllButton(bool active)
    {
        foreach (var button in NextButtons.Append(visitorButton).Append(friendButton)) button.Node.Active = active;
    }

    protected override Task OnOpen()
    {
        // The lambda reads the field at the tap, so a later Setup changes the destinations without
        // subscribing anew.
        foreach (var (index, button) in NextButtons.Index()) button.Clicked.Subscribe(_ => next.Raise(choices[index])).AddTo(this);
        return base.OnOpen();
    }

    (string Label, Sprite Icon) LookOf(VisitType type) => type switch
    {
        VisitType.Return => ("おかえし", iconReturn),
        VisitType.Friend => ("フレンド", iconFriend),
        VisitType.TreeFriend => ("フレンド", iconTreeFriend),
        _ => ("きままに", iconRandom),
    };

    void Enable(bool back, bool visits)
    {
        backButton.Interactable = back;
        foreach (var button in NextButtons) button.Interactable = visits;
        nextTag.Active = visits;
    }
}
