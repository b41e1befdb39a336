namespace Varnel.Ostrel;

/// <summary>Plays music with cross-fades: a piece or a section of it, once or in a loop timed by the audio clock.</summary>
public sealed class BgmSource : IDisposable
{
    const float PauseFade = 0.5f;
    const float Tolerance = 0.001f;

    readonly AudioSource[] audioSources;
    readonly Action<string> onStop;
    readonly Property<(float Clip, float Section)> progress = new(default);
    readonly SerialDisposable coming = new();

    int currentIndex;
    (float Start, float End) asked;
    IDisposable? watcher;
    bool isPaused;
    AudioClip? pausedClip;
    float pausedTime;

    /// <summary>The music is fading out before a pause, and so no longer counts as playing.</summary>
    bool isLeaving;

    public BgmSource(Node rootObject, MixerGroup? mixerGroup, Action<string> onStop)
    {
        this.onStop = onStop;
        audioSources = [rootObject.Add<AudioSource>(), rootObject.Add<AudioSource>()];
        foreach (var source in audioSources) source.Output = mixerGroup;
    }

    public string PlayingClipName => !isLeaving && Current is { Playing: true, Clip: { } clip } ? clip.Name : "";

    /// <summary>The place in the clip and in the section, each from 0 to 1.</summary>
    public ReadOnlyReactiveProperty<(float Clip, float Section)> PlayingClipNormalizedProgress => progress;

    AudioSource Current => audioSources[currentIndex];

    /// <summary>Negative seconds stand for the clip's begin and end. What plays already isn't begun again, unless forced.</summary>
    /// <param name="restartClipAfterLoop">After the section has played once, the whole clip loops.</param>
    /// <param name="onFinishNonLoop">Called when a piece that plays once begins to fade out.</param>
    public void Play(
        AudioClip clip, float duration, bool loop, float startAt = -1, float endAt = -1, bool restartClipAfterLoop = false,
        bool force = false, Action? onFinishNonLoop = null)
    {
        Expect(loading: null);
        var old = Current;
        var isSameSection = Math.Abs(startAt - asked.Start) < Tolerance && Math.Abs(endAt - asked.End) < Tolerance;
        if (!force && !isPaused && PlayingClipName == clip.Name && isSameSection) return;

        isLeaving = false;
        currentIndex = 1 - currentIndex;
        asked = (startAt, endAt);
        Change(Current, clip);
        Current.Volume = 0;
        Fade(Current, 1, duration);
        Fade(old, 0, duration, () => Change(old, to: null));

        var start = startAt < 0 || startAt > clip.Length ? 0 : startAt;
        var first = start;
        var end = endAt < 0 || endAt > clip.Length ? clip.Length : endAt;

        // Only the first pass begins later, so the whole clip loops.
        if (restartClipAfterLoop && end == clip.Length) start = 0;

        watcher?.Dispose();
        watcher = loop
            ? Loop(Current, clip, start, end, first, restartClipAfterLoop)
            : PlayOnce(Current, clip, start, end, duration, onFinishNonLoop);
    }

    /// <summary>Music is on its way. It no longer comes if other music is asked for meanwhile.</summary>
    public void Expect(IDisposable? loading) => coming.Disposable = loading;

    /// <summary>Until the pause ends, other music waits too.</summary>
    public void PauseLoop(float fadeDuration)
    {
        if (Current is not { Playing: true, Clip: not null } source) return;

        isPaused = isLeaving = true;
        Fade(source, 0, fadeDuration, () =>
        {
            if (isPaused) RememberPlace(source);
            source.Clip = null;
        });
    }

    /// <summary>Plays on where the pause began, or from the given second.</summary>
    public void UnpauseLoop(float? startAt = null, float fadeDuration = PauseFade)
    {
        // The pause may end while the music still fades out.
        if (isPaused && pausedClip is null && Current is { Playing: true, Clip: not null } source) RememberPlace(source);
        var (clip, section) = (pausedClip, asked);
        ClearBgmPauseCache();
        if (clip is null) return;

        Play(clip, fadeDuration, loop: true, startAt ?? pausedTime, section.End, restartClipAfterLoop: true, force: true);

        // Whoever asks for it again means what was paused.
        asked = section;
    }

    public void ClearBgmPauseCache()
    {
        pausedClip = null;
        isPaused = false;
    }

    public void Dispose()
    {
        coming.Dispose();
        watcher?.Dispose();
        foreach (var source in audioSources) source.Destroy();
    }

    void RememberPlace(AudioSource source)
    {
        pausedClip = source.Clip;
        pausedTime = source.Time;
    }

    /// <param name="first">Where a piece that loops whole begins for the first time.</param>
    IDisposable Loop(AudioSource source, AudioClip clip, float start, float end, float first, bool restartClipAfterLoop)
    {
        var next = double.MinValue;
        var played = false;
        return Observable.EveryUpdate().Subscribe(_ =>
        {
            Report(source, clip, start, end);
            if (isPaused || Audio.Clock < next) return;

            if (played && restartClipAfterLoop)
            {
                start = first = 0;
                end = clip.Length;
            }
            played = true;
            if (end - start < Tolerance) start = Math.Max(0, end - Tolerance);

            // A whole clip loops by itself, without the gap until the next frame.
            source.Loop = start == 0 && end == clip.Length;
            next = source.Loop ? double.MaxValue : Begin(source, start, end);
            if (source.Loop) Restart(source, first);
        });
    }

    IDisposable PlayOnce(AudioSource source, AudioClip clip, float start, float end, float duration, Action? onFinish)
    {
        double? until = null;
        var finished = false;
        source.Loop = false;
        return Observable.EveryUpdate().Subscribe(_ =>
        {
            Report(source, clip, start, end);
            if (isPaused || finished) return;

            if (until is null) until = Begin(source, start, end);
            else if (Audio.Clock > until - duration)
            {
                finished = true;
                Fade(source, 0, duration, () => Change(source, to: null));
                onFinish?.Invoke();
            }
        });
    }

    static double Begin(AudioSource source, float start, float end)
    {
        var until = Audio.Clock + end - start;
        Restart(source, start);
        source.StopAt(until);
        return until;
    }

    static void Restart(AudioSource source, float start)
    {
        source.Stop();
        source.Time = start;
        source.Play();
    }

    /// <summary>Ends what the source plays, perhaps while it still fades out, and gives it another piece.</summary>
    void Change(AudioSource source, AudioClip? to)
    {
        var before = source.Clip;
        source.FadeOut();
        source.Clip = to;

        // The same piece may have begun anew meanwhile, and whoever hears of its end unloads it.
        if (before is not null && Array.TrueForAll(audioSources, other => other.Clip != before)) onStop(before.Name);
    }

    void Report(AudioSource source, AudioClip clip, float start, float end) => progress.Value = source.Playing
        ? (Math.Clamp(source.Time / clip.Length, 0, 1), Math.Clamp((source.Time - start) / Math.Max(end - start, Tolerance), 0, 1))
        : default;

    static void Fade(AudioSource source, float to, float seconds, Action? done = null)
    {
        Tween.Kill(source);
        Tween.Value(source, source.Volume, to, seconds, volume => source.Volume = volume).OnDone(() => done?.Invoke());
    }
}
