namespace Varnel.Ostrel;

using Corvel.Layer;

/// <summary>A screen, popup or overlay of the game. It comes and goes with a motion of its own, and takes no back key meanwhile.</summary>
public abstract partial class AbstractSubLayer : AbstractSubLayer<LayerType, SubLayerType>
{
    const float FadeDistance = 15;

    /// <summary>Leads back as the back key does. A class with a field of this name decides itself what its button does.</summary>
    [FromTemplate] Button? closeButton;

    static Action<string> playSe = static _ => { }, playJingle = static _ => { };
    static SetMuteDelegate setMute = static (_, _) => { };

    Vector2 defaultLayerPosition;
    bool transitionFinish;
    bool leaving;
    Tween? tweener;
    IDisposable? avatarMute;

    public delegate void SetMuteDelegate(bool mute, Volume.Type[] types);

    protected Box SelfTransform => (Box)Node;

    /// <summary>Neither coming nor going.</summary>
    protected bool IsStill => transitionFinish && !IsClosing;

    object Fader => CanvasGroup ?? (object)this;

    public override bool UseCurtain => ScreenAttribute.Of(GetType()).Curtain;
    protected virtual LayerTransitionType InTransitionType => ScreenAttribute.Of(GetType()).In;
    protected virtual LayerTransitionType OutTransitionType => ScreenAttribute.Of(GetType()).Out;
    protected virtual float InTransitionDuration => 0.2f;
    protected virtual float OutTransitionDuration => 0.15f;

    /// <summary>The avatars behind it make no sound from its opening to its closing.</summary>
    protected virtual bool MutesAvatars => false;

    public static void SetSoundAction(Action<string> se, Action<string> jingle, SetMuteDelegate mute)
    {
        playSe = se;
        playJingle = jingle;
        setMute = mute;
    }

    protected override async Task OnOpen()
    {
        if (MutesAvatars) avatarMute = Mute(Volume.Type.CharacterSe, Volume.Type.Voice).AddTo(this);
        closeButton?.Clicked.Subscribe(_ => OnBack(BackReason.BackKey)).AddTo(this);
        defaultLayerPosition = SelfTransform.Shift;
        Transition(InTransitionType);
        await WaitTransition();
        Gone.ThrowIfCancellationRequested();
    }

    protected override async Task OnClose(bool force)
    {
        avatarMute?.Dispose();
        if (force)
        {
            StopTransition();
            transitionFinish = true;
        }
        else
        {
            Transition(OutTransitionType);
            await WaitTransition();
        }
        await base.OnClose(force);
    }

    protected override void OnBack(BackReason reason)
    {
        if (IsStill) base.OnBack(reason);
    }

    /// <summary>
    /// Awaits a callback of this screen. Ends as cancelled if the screen goes without an answer.
    /// <code>var tag = await selector.AnswerAsync&lt;FriendTagID&gt;(answer => selector.Setup(choices, answer));</code>
    /// </summary>
    public async Task<T> AnswerAsync<T>(Action<Action<T>> listen)
    {
        var answer = new TaskCompletionSource<T>();
        using var removal = Gone.Register(() => answer.TrySetCanceled());
        listen(value => answer.TrySetResult(value));
        return await answer.Task;
    }

    /// <summary>Closes with the button that is tapped first, and gives its answer. Ends as cancelled if the screen goes without one.</summary>
    protected Task<T> FirstTapAsync<T>(params (Q7Button Button, T Answer)[] choices) =>
        FirstTapAsync(choices.Select(choice => choice.Button.Clicked.Select(_ => choice.Answer)));

    protected async Task<T> FirstTapAsync<T>(IEnumerable<Observable<T>> answers)
    {
        var answer = await answers.Merge().Where(_ => !IsClosing).FirstAsync(Gone);
        Close();
        return answer;
    }

    /// <summary>Ends as the screen begins to close, for whatever reason.</summary>
    public async Task WaitClosingAsync(CancellationToken token) => await Wait.Until(() => this.Live() is not { IsClosing: false }, token);

    /// <summary>Ends when the screen has closed, for whatever reason.</summary>
    public async Task WaitClosedAsync(CancellationToken token = default) => await Wait.Until(() => this.Live() == null, token);

    /// <summary>Ends when the screen stands still, or has gone.</summary>
    public async Task WaitTransition() => await Wait.Until(() => transitionFinish || this.Live() == null);

    /// <summary>Closes unseen, once the screen that takes its place lies over it.</summary>
    public void GiveWay(AbstractSubLayer next) => GiveWayAsync(next).Forget(Gone);

    /// <summary>Slides the screen out of view or back. It stays open.</summary>
    public void Show(bool active) => Show(active, active ? InTransitionType : OutTransitionType);

    public void Show(bool active, LayerTransitionType type)
    {
        var stays = !leaving && Vector2.Distance(SelfTransform.Shift, defaultLayerPosition) < 0.00001f;
        if (!active || !stays) Transition(type);
    }

    public void Transition(LayerTransitionType type)
    {
        if (type == LayerTransitionType.NONE)
        {
            transitionFinish = true;
            return;
        }

        StopTransition();
        transitionFinish = false;
        leaving = IsOut(type);
        FollowAsync(tweener = Start(type)).Forget();
    }

    public void SafeAreaExpansion(Node target) => SafeAreaExpansion(target, ExpansionDirection.All);
    public void SafeAreaExpansionTop(Node target) => SafeAreaExpansion(target, ExpansionDirection.Top);
    public void SafeAreaExpansionBottom(Node target) => SafeAreaExpansion(target, ExpansionDirection.Bottom);
    public void SafeAreaExpansionRight(Node target) => SafeAreaExpansion(target, ExpansionDirection.Right);
    public void SafeAreaExpansionLeft(Node target) => SafeAreaExpansion(target, ExpansionDirection.Left);

    public void PlaySe(string key) => playSe(key);

    public void PlayJingle(string key) => playJingle(key);

    public void SetMute(bool mute, params Volume.Type[] types) => setMute(mute, types);

    async Task GiveWayAsync(AbstractSubLayer next)
    {
        await next.WaitTransition();
        Close(force: true);
    }

    /// <summary>Mutes are counted, so each must be lifted exactly once.</summary>
    IDisposable Mute(params Volume.Type[] types)
    {
        SetMute(mute: true, types);
        return Disposable.Create(() => SetMute(mute: false, types));
    }

    void StopTransition()
    {
        tweener = null;
        leaving = false;
        Tween.Kill(SelfTransform);
        Tween.Kill(Fader);
    }

    /// <summary>Someone else may stop the motion. Whoever waits for its end goes on all the same.</summary>
    async Task FollowAsync(Tween tween)
    {
        await tween;
        if (tween != tweener) return;

        transitionFinish = true;
        leaving = false;
    }

    static bool IsOut(LayerTransitionType type) => (int)type % 2 == 0;

    Tween Start(LayerTransitionType type)
    {
        var bounds = SelfTransform.Bounds;
        float w = Math.Min(bounds.Width, Screen.Width), h = Math.Min(bounds.Height, Screen.Height);
        var (x, y) = (defaultLayerPosition.X, defaultLayerPosition.Y);
        return type switch
        {
            LayerTransitionType.TOP_IN => SlideIn(new(x, h)),
            LayerTransitionType.BOTTOM_IN => SlideIn(new(x, -h)),
            LayerTransitionType.LEFT_IN => SlideIn(new(-w, y)),
            LayerTransitionType.RIGHT_IN => SlideIn(new(w, y)),
            LayerTransitionType.TOP_OUT => SelfTransform.TweenShiftY(h, OutTransitionDuration).Ease(Ease.OutCubic),
            LayerTransitionType.BOTTOM_OUT => SelfTransform.TweenShift(new(x, -h), OutTransitionDuration).Ease(Ease.OutCubic),
            LayerTransitionType.LEFT_OUT => SelfTransform.TweenShiftX(-w, OutTransitionDuration).Ease(Ease.OutCubic),
            LayerTransitionType.RIGHT_OUT => SelfTransform.TweenShiftX(w, OutTransitionDuration).Ease(Ease.OutCubic),
            LayerTransitionType.SCALE_IN => ScaleIn(),
            LayerTransitionType.SCALE_OUT => ScaleOut(),
            LayerTransitionType.FADE_IN => Fade(0.5f, 1, InTransitionDuration, Ease.OutQuint),
            LayerTransitionType.FADE_OUT => Fade(1, 0.5f, OutTransitionDuration, Ease.OutSine),
            LayerTransitionType.TOP_IN_FADE_IN => TopInFadeIn(),
            LayerTransitionType.TOP_OUT_FADE_OUT => TopOutFadeOut(),
            _ => throw new ArgumentOutOfRangeException(nameof(type)),
        };
    }

    Tween SlideIn(Vector2 from)
    {
        SelfTransform.Shift = from;
        return SelfTransform.TweenShift(defaultLayerPosition, InTransitionDuration).Ease(Ease.OutCubic);
    }

    Tween ScaleIn()
    {
        SelfTransform.Scale = new(0.8f);
        return SelfTransform.TweenScale(Vector3.One, InTransitionDuration * 1.3).Ease(Ease.OutQuint);
    }

    Tween ScaleOut()
    {
        SelfTransform.Scale = Vector3.One;
        Fade(1, 0, OutTransitionDuration * 1.3, Ease.OutCubic);
        return SelfTransform.TweenScale(new(0.6f), OutTransitionDuration * 1.3).Ease(Ease.OutCubic);
    }

    Tween Fade(float from, float to, double seconds, Ease ease)
    {
        Alpha = from;
        return Tween.Value(Fader, from, to, seconds, alpha => Alpha = alpha).Ease(ease);
    }

    Tween TopInFadeIn()
    {
        SelfTransform.Shift = defaultLayerPosition + new Vector2(0, FadeDistance);
        return new Sequence(SelfTransform)
            .Then(SelfTransform.TweenShift(defaultLayerPosition, InTransitionDuration).Ease(Ease.InOutQuad))
            .Join(Fade(0, 1, InTransitionDuration, Ease.InOutQuad))
            .Call(() => Interactable = true);
    }

    Tween TopOutFadeOut() => new Sequence(SelfTransform)
        .Call(() => Interactable = false)
        .Then(SelfTransform.TweenShiftY(defaultLayerPosition.Y + FadeDistance, OutTransitionDuration).Ease(Ease.InOutQuad))
        .Join(Fade(1, 0, OutTransitionDuration, Ease.InOutQuad));
}
