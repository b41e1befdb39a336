namespace Varnel.Ostrel.Avatar;

/// <summary>
/// Plays loose clips on an animator: fades from one to the next, lays a second one over it, and returns to a default clip after one has
/// finished. Its owner calls <see cref="UpdateFrame"/> in every frame.
/// </summary>
public sealed class PlayableAnimation : IDisposable
{
    /// <summary>Seconds in which a finished clip's follower may begin, before the default clip does.</summary>
    const double DefaultPlayTime = 0.05;

    const float DefaultBlendTime = 0.1f;
    const int MainLayer = 0, SubLayer = 1;

    readonly Animator animator;
    readonly MixPose mixer = new(layered: true);
    readonly PlayableMixAnimation main = new(), sub = new();
    readonly Signal<Clip> playedDefault = new();
    Clip? defaultClip;
    double? sinceFinish;

    public PlayableAnimation(Animator animator)
    {
        this.animator = animator;
        mixer.Connect(MainLayer, main.Mixer);
        mixer.Connect(SubLayer, sub.Mixer);
        mixer.Weigh(MainLayer, 1);
        animator.Drive(mixer);
    }

    /// <summary>The events of the main clip.</summary>
    public Observable<ClipEvent> EventObservable => main.Events;

    /// <summary>Reports the default clip just before it returns.</summary>
    public Observable<Clip> PlayedDefaultObservable => playedDefault;

    /// <summary>Reports a looping main clip each time it begins again.</summary>
    public Observable<Clip> RestartObservable => main.Restarted;

    /// <summary>The main clip's name, or "".</summary>
    public string CurrentAnimation => main.CurrentAnimation;
    public bool HasDefault => defaultClip != null;

    /// <summary>Off, a finished clip holds its last picture.</summary>
    public bool IsPlayDefault { get; set; } = true;

    public void SetDefault(Clip? clip) => defaultClip = clip;

    public void Play(Clip clip, float blendTime, bool loop, Action? onFinish = null) =>
        Play(clip, subClip: null, blendTime, loop, onFinish);

    /// <summary>The sub clip loops over the main one. A clip that is replaced before its end never calls back.</summary>
    public void Play(Clip clip, Clip? subClip, float blendTime, bool loop, Action? onFinish = null)
    {
        sinceFinish = null;
        sub.Mixer.Paused = subClip == null;
        mixer.Weigh(SubLayer, subClip == null ? 0 : 1);
        if (subClip != null) sub.Play(subClip, blendTime: 0, loop: true, onFinish: null);

        main.Play(clip, blendTime, loop, () =>
        {
            if (HasDefault) sinceFinish = 0;
            onFinish?.Invoke();
        });
    }

    public void UpdateFrame()
    {
        main.UpdateFrame();
        sub.UpdateFrame();
        if (sinceFinish == null || defaultClip is not { } clip || !IsPlayDefault || main.Mixer.Paused) return;

        sinceFinish += Time.Delta;
        if (sinceFinish <= DefaultPlayTime) return;

        playedDefault.Raise(clip);
        Play(clip, DefaultBlendTime, loop: true);
    }

    public void Pause(bool pause) => main.Mixer.Paused = sub.Mixer.Paused = pause;

    public void SetSpeed(float speed) => mixer.Speed = speed;

    public void SetNormalizeTime(float normalizeTime)
    {
        main.SetNormalizeTime(normalizeTime);
        sub.SetNormalizeTime(normalizeTime);
    }

    public void Dispose() => animator.Drive(null);
}
