/*
 * Runs a story as one chain of steps in PlayAsync: avatars are prepared, the lines rise and are
 * read, the blur clears, and the avatars act or the picture rests. Each step waits in
 * RunsToEndAsync, which ends when the step does or when OnBack raises the shared skipped flag.
 * However the chain ends, the layer closes itself, and OnClose tells the caller.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>
/// Tells a theme's story: lines over a blurred picture, which then clears, and perhaps two avatars who act in it. A tap skips a step.
/// </summary>
[Screen(SubLayerType.ShopStory, LayerType.Front, LayerStyle.Fade)]
public sealed class ShopStoryLayer : AbstractSubLayer
{
    const float LineHeight = 50, CameraSize = 6, RestingMoment = 0.1f;
    const double LineDelay = 0.1, SecondsPerLine = 0.7, LeastReadingTime = 2.5, HideTime = 0.3, ClearTime = 0.5, FadeTime = 1;

    static readonly Color Dim = new(0.5f, 0.5f, 0.5f);

    [FromTemplate] float textInDuration = 1, waitCloseDurationDefine = 2;
    [FromTemplate] Q7RawImage rawImage = null!;
    [FromTemplate] Picture avatarRawImage = null!;

    /// <summary>Covers the picture with a blurred, grey copy.</summary>
    [FromTemplate] Picture softImage = null!;

    [FromTemplate] Group lines = null!;
    [FromTemplate] Label labelTemplate = null!;

    AvorinRawRenderer? avatarRenderer;
    Action? onFinish;
    bool skipped;

    public override bool UseCurtain => true;
    public override Color CurtainColor => Color.None;
    protected override bool TakesBackWhileLocked => true;
    protected override float InTransitionDuration => 1;
    protected override LayerTransitionType OutTransitionType => LayerTransitionType.NONE;

    /// <param name="storyText">Its lines are parted by "&lt;br&gt;". Without any, the picture stays until it is tapped.</param>
    /// <param name="onFinish">Runs when the screen begins to close, for whatever reason.</param>
    public void Play(
        string imageUrl, string storyText, IReadOnlyList<Coordinate>? avatarCoordinates, AvatarLayout[]? layouts, Action? onFinish = null)
    {
        this.onFinish = onFinish;
        // The avatars are dimmed at once, while the blurred copy only comes when the picture has
        // loaded.
        Soften(1);
        rawImage.SetTextureAsync(imageUrl, setNativeSize: false, ShowSoftCopy);
        PlayAsync(storyText, avatarCoordinates, layouts ?? []).Forget(Gone);
    }

    /// <summary>
    /// Doesn't close the layer; it only ends the wait that is running, and PlayAsync goes on with
    /// the next step.
    /// </summary>
    protected override void OnBack(BackReason reason) => skipped = true;

    /// <summary>The picture fades whole. The style's own fade ends at half, and so slow a one would be seen to break off.</summary>
    protected override async Task OnClose(bool force)
    {
        // The caller hears before the fade, so it needn't wait the second that the fade takes. A
        // forced close skips the fade.
        onFinish?.Invoke();
        if (!force && CanvasGroup is { } group) await group.TweenAlpha(0, FadeTime).Ease(Ease.OutSine);
        await base.OnClose(force);
    }

    /// <summary>
    /// A missing layout or animation gives an empty row. None is dropped, so later animations move
    /// up: None, Idle becomes just Idle.
    /// </summary>
    static AnimationType[] RowOf(AvatarLayout[] layouts, int index) =>
        [.. layouts.ElementAtOrDefault(index)?.Animation?.Types.Where(type => type != AnimationType.None) ?? []];

    async Task PlayAsync(string text, IReadOnlyList<Coordinate>? outfits, AvatarLayout[] layouts)
    {
        try
        {
            AnimationType[] first = RowOf(layouts, 0), second = RowOf(layouts, 1);
            // Avatars need two rows with something to play, and outfits. ActAsync relies on this
            // when it takes the last element of each row.
            if (first.Length > 0 && second.Length > 0 && outfits is { Count: > 0 }) await CreateAvatarsAsync(outfits, layouts);
            await WaitTransition();
            var pieces = text.Split("<br>");
            if (!pieces.All(string.IsNullOrWhiteSpace)) await TellAsync(pieces);
            await FinishAsync(Tween.Value(this, 1f, 0f, ClearTime, Soften));
            // An empty text waits without end for a tap, as no time reaches infinity.
            if (avatarRenderer is not null) await ActAsync(avatarRenderer, first, second);
            else await PauseAsync(text == "" ? double.PositiveInfinity : waitCloseDurationDefine);
        }
        finally
        {
            // Also reached after a failure, so a broken story can't keep the player here. A layer
            // that has already gone isn't closed again.
            this.Live()?.Close();
        }
    }

    async Task CreateAvatarsAsync(IReadOnlyList<Coordinate> outfits, AvatarLayout[] layouts)
    {
        var renderer = avatarRenderer = new AvorinRawRenderer(CameraSize, rawImage.Box.Rect.Size, clipPlane: 10).AddTo(this);
        await renderer.CreateAsync(outfits, layouts).WaitAsync(Gone);
        renderer.PlayPauseAnimation(AnimationType.Idle, AnimationType.Idle, RestingMoment);
        avatarRawImage.Source = renderer.Texture;
        avatarRawImage.Node.Active = true;
    }

    async Task TellAsync(string[] pieces)
    {
        var rising = new Sequence(this);
        foreach (var (index, piece) in pieces.Index())
        {
            var line = labelTemplate.Clone(lines.Node);
            // Whole-number division: three lines stand at 50, 0 and -50, four at 100, 50, 0 and
            // -50. Each rises from one line height below its place.
            var y = (pieces.Length / 2 - index) * LineHeight;
            line.Text = piece;
            line.Node.Active = true;
            Rise(0);
            _ = rising.Then(Tween.Value(this, 0f, 1f, textInDuration, Rise).Ease(Ease.OutCirc).Delay(LineDelay));

            void Rise(float share)
            {
                line.Box.Shift = new(0, y - LineHeight * (1 - share));
                line.Node.Get<Group>()!.Alpha = share;
            }
        }

        await FinishAsync(rising);
        // Three lines would give 2.1 seconds, so the least time of 2.5 applies; four give 2.8.
        await PauseAsync(Math.Max(SecondsPerLine * pieces.Length, LeastReadingTime));
        _ = lines.TweenAlpha(0, HideTime);
        await PauseAsync(HideTime);
    }

    /// <summary>Both avatars play their next animations together. Rows of unequal length wait for a tap.</summary>
    async Task ActAsync(AvorinRawRenderer renderer, AnimationType[] first, AnimationType[] second)
    {
        // With unequal rows the condition never comes true, so only a tap ends the wait, and plays
        // is then false.
        var plays = first.Length == second.Length || await RunsToEndAsync(() => false);
        if (plays) renderer.UnpauseAnimation();
        for (var step = 0; plays && step < first.Length; step++)
        {
            // Each animation that ends counts down, and the step is over at zero. With a single
            // avatar only one end is awaited.
            var acting = Math.Min(2, renderer.GetAvorinCount());
            renderer.PlaySingleAvorinAnimation(first[step], loop: false, avorinIndex: 0, () => acting--);
            renderer.PlaySingleAvorinAnimation(second[step], loop: false, avorinIndex: 1, () => acting--);
            plays = await RunsToEndAsync(() => acting == 0);
        }

        // After a skip, both go straight to the end of their last animations.
        if (!plays) renderer.PlayPauseAnimation(first[^1], second[^1], normalizeTime: 1);
    }

    /// <summary>False if the player skips.</summary>
    async Task<bool> RunsToEndAsync(Func<bool> hasEnded)
    {
        // Cleared at each start, so a tap ends one step and isn't carried into the next. If the
        // step ends in the same moment as a tap, the tap counts.
        skipped = false;
        await Wait.Until(() => skipped || hasEnded(), Gone);
        return !skipped;
    }

    Task PauseAsync(double seconds)
    {
        var end = Time.Now + seconds;
        return RunsToEndAsync(() => Time.Now >= end);
    }

    async Task FinishAsync(Tween tween)
    {
        // On a skip the tween is completed, so the lines or the picture are left in their final
        // state and not halfway.
        if (!await RunsToEndAsync(() => tween.GetAwaiter().IsCompleted)) tween.Kill(complete: true);
    }

    void ShowSoftCopy() => softImage.Source = (rawImage.Source as Texture)?.Softened();

    void Soften(float amount)
    {
        // At 1 the blurred copy is opaque and the avatars grey; at 0 the copy is invisible and the
        // avatars have their full colour.
        softImage.Color = Color.White.Fade(amount);
        avatarRawImage.Color = Color.Mix(Color.White, Dim, amount);
    }
}
