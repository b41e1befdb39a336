/*
 * Renders a player's two avatars into a picture and shows the introduction of the chosen one.
 * SetupAsync fills the texts, builds a renderer and shows the picture once the avatars are
 * created. Toggles and avatar buttons both lead to ChooseAvorin, which changes the text and plays
 * the animations. The index 0 or 1 means the same avatar in the layouts, toggles, buttons and
 * animations. The layer owns the renderer and disposes it on a new setup, on closing and on being
 * destroyed.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>A player's two avatars, alive, with the introduction of the chosen one.</summary>
[Screen(SubLayerType.ProfilePelorinLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class ProfilePelorinLayer : AbstractSubLayer
{
    const float OrthographicSize = 7, AvatarScale = 2.2f;
    const int ClipPlane = 10;

    /// <summary>
    /// Mirrored about x = 0, in the order of the two coordinates given to CreateAsync.
    /// </summary>
    static readonly AvatarLayout[] Layouts =
    [
        new(active: true, new(-3.7f, -6.1f), AvatarScale, AvorinDef.Direction.RIGHT_DOWN),
        new(active: true, new(3.7f, -6.1f), AvatarScale, AvorinDef.Direction.LEFT_DOWN),
    ];

    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Picture rawImage = null!;
    [FromTemplate] Label userName = null!;
    [FromTemplate] Label levelText = null!;
    [FromTemplate] Q7Image badgeThumb = null!;
    [FromTemplate] Node badgeNone = null!;
    [FromTemplate] Label avorinIntro = null!;
    [FromTemplate] ScrollView scroll = null!;
    [FromTemplate] Node noComment = null!;
    [FromTemplate] Label avorin1Name = null!;
    [FromTemplate] Label avorin2Name = null!;
    [FromTemplate] Q7Toggle[] avorinToggles = [];
    [FromTemplate] Q7Button[] avorinButtons = [];
    [FromTemplate] Box tabBg = null!;

    AvorinRawRenderer? rawRenderer;
    IProfileData profile = null!;

    /// <summary>Ends when the avatars stand there.</summary>
    public async Task SetupAsync(IProfileData profileData, int chosenIndex)
    {
        profile = profileData;
        // Stays off until the new texture is set, so no old or empty picture shows meanwhile.
        rawImage.Node.Active = false;
        badgeThumb.ShowBadge(profile.BadgeId.CurrentValue, badgeNone);
        avorin1Name.Text = profile.AvorinName1.CurrentValue;
        avorin2Name.Text = profile.AvorinName2.CurrentValue;
        levelText.Text = $"Lv.{profile.Level}";
        userName.Text = profile.UserName.CurrentValue;
        ShowChoice(chosenIndex);

        rawRenderer?.Dispose();
        // The local variable keeps hold of this renderer over the wait, since another setup could
        // replace the field.
        var renderer = rawRenderer = new(OrthographicSize, rawImage.Box.Rect.Size, ClipPlane);
        // Null means that no avatars were created; the picture then stays off and nothing is
        // animated.
        if (await renderer.CreateAsync([profile.Coord!.Coordinate1, profile.Coord.Coordinate2], Layouts) == null) return;
        rawImage.Source = renderer.Texture;
        rawImage.Node.Active = true;
        PlayOnce(AnimationType.Thanks, index: 0);
        PlayOnce(AnimationType.Thanks, index: 1);
    }

    protected override void OnCreate()
    {
        // Clicks count only while the picture is shown, so not during loading.
        closeButton.Clicked.Where(_ => rawImage.Node.Active).Subscribe(_ => Close()).AddTo(this);
        // Choosing one toggle can switch the other off, which is a change too. Only the one going
        // on is a choice.
        foreach (var (index, toggle) in avorinToggles.Index())
            toggle.Changed.Where(on => on).Subscribe(_ => ChooseAvorin(index)).AddTo(this);
        foreach (var (index, button) in avorinButtons.Index()) button.Clicked.Subscribe(_ => ChooseAvorin(index)).AddTo(this);
    }

    protected override Task OnClose(bool force)
    {
        rawRenderer?.Dispose();
        rawImage.Node.Active = false;
        return base.OnClose(force);
    }

    protected override void OnDestroy() => rawRenderer?.Dispose();

    void ChooseAvorin(int index)
    {
        ShowChoice(index);
        // The avatar that wasn't chosen reacts: for index 0, 1 - 0 gives 1, and the other way
        // round.
        PlayOnce(AnimationType.DressupReactin, 1 - index);
        PlayOnce(AnimationType.Dressup, index);
    }

    void ShowChoice(int index)
    {
        // Set silently, because a notice would call ChooseAvorin, which calls this method again
        // and plays the animations.
        avorinToggles[index].SetIsOnWithoutNotify(true);
        tabBg.Shift = tabBg.Shift with { X = avorinToggles[index].Box.Shift.X };
        avorinIntro.Text = (index == 1 ? profile.Avorin2Introduction : profile.Avorin1Introduction).CurrentValue;
        // Goes back to the start and stops any movement left from scrolling the former text.
        scroll.Content.Shift = scroll.Velocity = default;
        noComment.Active = string.IsNullOrWhiteSpace(avorinIntro.Text);
    }

    /// <summary>
    /// Plays the animation once and then returns to the idle loop. Before the first setup there is
    /// no renderer, and the call does nothing.
    /// </summary>
    void PlayOnce(AnimationType animation, int index) => rawRenderer?.PlaySingleAvorinAnimation(animation, loop: false, index,
        () => rawRenderer?.PlaySingleAvorinAnimation(AnimationType.Idle, loop: true, index));
}
