/*
 * Draws two avatars into a texture, lets them wait, then plays the making of a badge and closes.
 * SetupAsync has to finish first, since it creates the renderer and the avatars that the preload
 * and PlayCreate use. PlayCreate runs unawaited: the avatars move together, their clips play while
 * the badge is put into its prop, and the sparkles change once both clips are over. Then isClose
 * lets the back key work until the layer closes by itself.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>The two avatars wait for the fruit, and then present the badge that they have made of it.</summary>
[Screen(SubLayerType.BadgeCreate, LayerType.Middle, LayerStyle.Popup)]
public sealed class FruitBadgeCreateLayer : AbstractSubLayer
{
    const string BadgeProp = "badgeGET", BadgePath = "all/badge_object/badge", FrameEvent = "frame";
    const float TextureHeight = 1334, WaitingSize = 7, WorkingSize = 5, BadgeScale = 0.25f;
    const float MoveTime = 0.2f, LeaveTime = 0.1f;

    /// <summary>The lower edges of the question and of the badge in its wreath, in the camera's units.</summary>
    const float BelowQuestion = -0.5f, BelowBadge = 1.6f;
    const double BadgeDelay = 0.5, LookupInterval = 0.1, FrameTime = 0.5, FinishedTime = 2;
    const int ClipPlane = 10, Lookups = 6;

    static readonly AvatarLayout[] Layouts =
    [
        new(active: true, new(-2.5f, -6), scale: 1, AvorinDef.Direction.RIGHT_DOWN),
        new(active: true, new(2.5f, -6), scale: 1, AvorinDef.Direction.LEFT_DOWN),
    ];

    /// <summary>Of the first avatar; the other stands opposite.</summary>
    static readonly Vector2 Workplace = new(-1.3f, -3);

    /// <summary>
    /// Matched to the avatars by position, both in the preload and when the clips are played, so
    /// the order must follow Layouts.
    /// </summary>
    static readonly AnimationType[] Roles = [AnimationType.BadgeGetA, AnimationType.BadgeGetB];

    [FromTemplate] Image frame = null!;
    [FromTemplate] Node content = null!;
    [FromTemplate] Node workingSparkles = null!;
    [FromTemplate] Node finishedSparkles = null!;
    [FromTemplate] Picture rawImage = null!;
    [FromTemplate] AnimationEventReceiver receiver = null!;

    AvorinRawRenderer? rawRenderer;
    Avorin[] avorins = [];

    /// <summary>The presentation is over.</summary>
    bool isClose;

    /// <summary>Ends when the avatars are there.</summary>
    public async Task SetupAsync(IReadOnlyList<Coordinate> outfits)
    {
        // The camera starts at size 0, and the tween below opens it to the waiting size; OnClose
        // tweens it back to 0.
        rawRenderer = new AvorinRawRenderer(orthographicSize: 0, new(SelfTransform.Rect.Width, TextureHeight), ClipPlane).AddTo(this);
        // A null result ends the setup as cancelled, so nothing further runs without avatars.
        avorins = await rawRenderer.CreateAsync(outfits, Layouts) ?? throw new OperationCanceledException();
        rawRenderer.FitIn(WaitingSize, BelowQuestion);
        rawRenderer.TweenCameraSize(WaitingSize, MoveTime);
        rawImage.Source = rawRenderer.Texture;
        rawImage.Node.Active = true;
    }

    /// <summary>
    /// Zip stops at the shorter list, so before the setup this would preload nothing.
    /// </summary>
    public Task PreloadAnimationAsync(AnimationWaiter waiter) =>
        waiter.PreloadAsync(avorins.Zip(Roles, (avorin, role) => avorin.Animation.GetAnimationPath(role)));

    /// <summary>Closes by itself afterwards.</summary>
    public void PlayCreate(Sprite? badge) => PlayCreateAsync(rawRenderer!, badge).Forget(Gone);

    protected override Task OnOpen()
    {
        receiver.OnReceive += OnAnimationEvent;
        return base.OnOpen();
    }

    protected override async Task OnClose(bool force)
    {
        // Undoes the subscription from OnOpen; left in place, a second opening would handle each
        // event twice.
        receiver.OnReceive -= OnAnimationEvent;
        // A forced close skips the shrinking and its wait, as does one before the renderer exists.
        if (!force && rawRenderer != null)
        {
            rawRenderer.TweenCameraSize(0, LeaveTime);
            await Wait.Seconds(LeaveTime, Gone);
        }
        rawImage.Node.Active = false;
        await base.OnClose(force);
    }

    protected override void OnBack(BackReason reason)
    {
        if (isClose) base.OnBack(reason);
    }

    async Task PlayCreateAsync(AvorinRawRenderer renderer, Sprite? badge)
    {
        // Multiplying by (-1, 1) mirrors the place: the first avatar goes to (-1.3, -3), the other
        // to (1.3, -3).
        await Callbacks.WaitAsync(
            done => renderer.TweenPosition(WorkingSize, Workplace, Workplace * new Vector2(-1, 1), MoveTime, done, BelowBadge), Gone);
        PlayJingle(JingleType.BadgeCreate.ToName());
        content.Active = true;
        // Not awaited, because the prop it looks for appears only while the clips started below
        // are running.
        PlaceBadgeAsync(badge).Forget(Gone);
        await Task.WhenAll(Roles.Select((role, index) =>
            Callbacks.WaitAsync(done => renderer.PlaySingleAvorinAnimation(role, loop: false, index, done), Gone)));

        workingSparkles.Active = false;
        finishedSparkles.Active = true;
        isClose = true;
        await Wait.Seconds(FinishedTime, Gone);
        Close();
    }

    /// <summary>The prop that carries the badge is loaded by the clip, so it may be late.</summary>
    async Task PlaceBadgeAsync(Sprite? badge)
    {
        await Wait.Seconds(BadgeDelay, Gone);
        Node? prop = null;
        for (var lookup = 0; lookup < Lookups; lookup++)
        {
            prop = avorins.Select(avorin => avorin.Animation.FindRuntimeObject(BadgeProp)).FirstOrDefault(found => found != null);
            await Wait.Seconds(LookupInterval, Gone);
        }
        // Without the prop or the sprite inside it the badge is left out, and the rest of the
        // presentation goes on.
        if (prop?.Find(BadgePath)?.Get<WorldSprite>() is not { } picture) return;

        picture.Sprite = badge;
        picture.Node.Scale *= BadgeScale;
        HangUp(prop);
    }

    /// <summary>The badge belongs into the wreath, however small its maker had to become for a tall hat.</summary>
    void HangUp(Node prop)
    {
        // Works out where the prop would be if its maker stood at Workplace in full size. At size
        // 0.8, a prop 2.4 above the maker is 2.4 / 0.8 = 3 away, which from y = -3 ends at the
        // height of the parent's origin. Depth is kept.
        var (maker, size) = (avorins[0].Node, avorins[0].GetScale());
        var away = (prop.WorldPosition - maker.WorldPosition).Flat() / size;
        prop.WorldPosition = new(maker.Parent!.WorldPosition.Flat() + Workplace + away, prop.WorldPosition.Z);
        // Cancels the shrinking of the maker: at size 0.8 a scale of 1 becomes 1.25.
        prop.Scale /= size;
    }

    void OnAnimationEvent(string name)
    {
        if (name != FrameEvent) return;

        frame.Node.Active = true;
        // Starts from invisible and zero size, so a repeated event plays the whole effect again.
        frame.Color = Color.White with { A = 0 };
        frame.Node.Scale = Vector3.Zero;
        frame.TweenAlpha(1, FrameTime).Ease(Ease.InCirc);
        frame.Node.TweenScale(Vector3.One, FrameTime).Ease(Ease.InCirc);
    }
}
