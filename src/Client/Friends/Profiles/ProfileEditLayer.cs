/*
 * Lets the player change names, texts and badge of their own profile. Setup fills the fields from
 * the profile and keeps a snapshot in begun, against which IsEdited compares what stands there
 * later. The fields hold the texts themselves, while currentBadgeId holds the badge, because the
 * picture only shows it. Requests are built from these at the moment of asking, so UpdateBadge
 * changes the next one without further steps. Setup has to run before IsEdited means anything.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>Edits the own profile. OK reports what stands there; whoever opened it closes it.</summary>
[Screen(SubLayerType.ProfileEdit, LayerType.Middle, LayerStyle.Sheet)]
public sealed class ProfileEditLayer : AbstractSubLayer
{
    const double BadgeSeconds = 0.5;

    [FromTemplate] Q7Button okButton = null!;
    [FromTemplate] Q7Button backButton = null!;
    [FromTemplate] ProfileNameField userName = null!;
    [FromTemplate] ProfileNameField pelorin1Name = null!;
    [FromTemplate] ProfileNameField pelorin2Name = null!;
    [FromTemplate] ProfileTextField welcomeMessage = null!;
    [FromTemplate] ProfileTextField introduction = null!;
    [FromTemplate] ProfileTextField pelorin1Intro = null!;
    [FromTemplate] ProfileTextField pelorin2Intro = null!;
    [FromTemplate] Q7RawImage pelorin1Thumb = null!;
    [FromTemplate] Q7RawImage pelorin2Thumb = null!;
    [FromTemplate] Q7Button changeBadgeButton = null!;
    [FromTemplate] Q7Image badgeThumb = null!;
    [FromTemplate] Node badgeEmptyIcon = null!;

    readonly Signal<Unit> closeRequested = new();
    /// <summary>
    /// Only UpdateBadge writes this, so that the picture and the id that is sent stay the same.
    /// </summary>
    string currentBadgeId = "";
    ProfileEditRequestV3 begun = new();

    public override bool IgnoreCurtainBack => true;

    /// <summary>The badge that is chosen now.</summary>
    public Observable<string> ChangeBadgeObservable => changeBadgeButton.Clicked.Select(_ => currentBadgeId);

    /// <summary>
    /// The request is built on the click and not on subscribing, so it holds the latest texts.
    /// </summary>
    public Observable<ProfileEditRequestV3> EditRequestObservable => okButton.Clicked.Select(_ => CreateEditRequest());
    public Observable<Unit> CloseRequestObservable => closeRequested;

    ProfileNameField[] Names => [userName, pelorin1Name, pelorin2Name];
    ProfileTextField[] Texts => [welcomeMessage, introduction, pelorin1Intro, pelorin2Intro];

    /// <summary>
    /// Compares contents, not a flag: a name changed from "Mia" to "Mio" and back to "Mia" counts
    /// as not edited.
    /// </summary>
    public bool IsEdited => !CreateEditRequest().Equals(begun);

    /// <summary>What stands there now.</summary>
    ProfileEditRequestV3 CreateEditRequest() => new()
    {
        UserName = userName.Text,
        WelcomeMessage = welcomeMessage.Text,
        UserIntroduction = introduction.Text,
        AvorinName1 = pelorin1Name.Text,
        AvorinName2 = pelorin2Name.Text,
        FruitBadgeId = currentBadgeId,
        AvorinIntroduction1 = pelorin1Intro.Text,
        AvorinIntroduction2 = pelorin2Intro.Text,
    };

    /// <summary>
    /// Reads the current values once. Later changes of the profile don't reach the fields, so they
    /// can't overwrite what the player types.
    /// </summary>
    public void Setup(IProfileData info)
    {
        userName.Text = info.UserName.CurrentValue;
        welcomeMessage.Text = info.WelcomeMessage.CurrentValue;
        introduction.Text = info.UserIntroduction.CurrentValue;
        pelorin1Name.Text = info.AvorinName1.CurrentValue;
        pelorin2Name.Text = info.AvorinName2.CurrentValue;
        pelorin1Intro.Text = info.Avorin1Introduction.CurrentValue;
        pelorin2Intro.Text = info.Avorin2Introduction.CurrentValue;
        pelorin1Thumb.SetTextureAsync(info.Avorin1ThumbUrl, setNativeSize: false);
        pelorin2Thumb.SetTextureAsync(info.Avorin2ThumbUrl, setNativeSize: false);
        UpdateBadge(info.BadgeId.CurrentValue, tween: false);
        // Must come after the last field and the badge are filled. Taken earlier, the snapshot
        // would differ from the fields and IsEdited would be true before any input.
        begun = CreateEditRequest();
        CheckSubmit();
    }

    public void UpdateBadge(string badgeId, bool tween)
    {
        badgeThumb.ShowBadge(badgeId, badgeEmptyIcon);
        // The effect is only for a real change to another badge: not for taking the badge off, nor
        // for choosing the same one again. The comparison needs the old id, so currentBadgeId is
        // set last.
        if (tween && badgeId != "" && badgeId != currentBadgeId)
        {
            PlaySe(SeType.BadgeSet.ToName());
            // Stops an effect that is still running before the badge jumps to double size and
            // springs back to its normal one.
            Tween.Kill(badgeThumb.Node);
            badgeThumb.Node.Scale = new(2);
            badgeThumb.Node.TweenScale(Vector3.One, BadgeSeconds).Ease(Ease.OutElastic);
        }
        currentBadgeId = badgeId;
    }

    protected override void OnCreate()
    {
        backButton.Clicked.Subscribe(closeRequested.Raise).AddTo(this);
        // The OK button is judged again when an edit ends in one of the seven fields, not with
        // each letter.
        Names.Select(name => name.Ended).Concat(Texts.Select(text => text.Ended)).Merge().Subscribe(_ => CheckSubmit()).AddTo(this);
    }

    protected override void OnBack(BackReason reason)
    {
        if (IsStill) closeRequested.Raise(Unit.Default);
    }

    void CheckSubmit() => okButton.Interactable = Names.All(name => name.IsValid) && Texts.All(text => text.IsValid);
}
