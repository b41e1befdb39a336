/*
 * Turns a key into a clip and hands the clip to the source of its group. The short Play methods
 * lead to the overload by key, which loads from the sound repository or from a room item's
 * template, and then to the overload by clip, which picks the source. Music has a source of its
 * own with fades, sections and pauses; the other groups use SeSource. StopAll and Restart frame
 * the loading of a scene, and Dispose ends pending loads and the watch on the window.
 */
namespace Varnel.Ostrel;

using Corvel.Asset;

/// <summary>Plays sounds by key, and the music of room items by their id. While a scene loads, only music changes.</summary>
public sealed class SoundHandler : ISoundPlayer, IDisposable
{
    const string SoundItemKey = "-P";
    const float BgmFade = 1, PauseFade = 0.5f;

    /// <summary>Seconds and decibels of fading while the window is minimised.</summary>
    const float HushFade = 1.5f, Hushed = 80;

    readonly SoundWaiter repository;
    readonly AssetWaiter<Node> soundItemAssetWaiter;
    readonly BgmSource bgmSource;
    readonly SeSource jingleSource, voiceSource, systemSeSource, characterSeSource;
    readonly CancellationTokenSource ended = new();
    readonly Signal<string> stopBgmSubject = new();
    /// <summary>
    /// Set by StopAll and cleared by Restart; both Play overloads check it.
    /// </summary>
    bool sceneLoading;

    public SoundHandler(
        Node rootObject, SoundWaiter repository, AssetWaiter<Node> soundItemAssetWaiter,
        float bgmVolume, float voiceVolume, float jingleVolume, float seVolume)
    {
        this.repository = repository;
        this.soundItemAssetWaiter = soundItemAssetWaiter;
        bgmSource = new(rootObject, GetMixerGroup("Master/Bgm"), stopBgmSubject.Raise);
        // Two places are the fewest with which SeSource lets a new sound replace the oldest.
        jingleSource = new(rootObject, GetMixerGroup("Master/Jingle"), 2);
        voiceSource = new(rootObject, GetMixerGroup("Master/Voice"), 2);
        systemSeSource = new(rootObject, GetMixerGroup("Master/SystemSe"), 3);
        characterSeSource = new(rootObject, GetMixerGroup("Master/CharacterSe"), 2);
        // The volumes go by position in the order master, music, voice, jingle, effects; all are
        // floats, so a swap would still compile.
        Volume = new(1, bgmVolume, voiceVolume, jingleVolume, seVolume);
        // Skip(1) passes over the state found at the start, so only a later change of the window
        // begins a fade.
        Observable.EveryUpdate(ended.Token).Select(_ => Device.IsMinimised).DistinctUntilChanged().Skip(1).Subscribe(Hush);
    }

    public Volume Volume { get; }

    /// <summary>Empty while there is no music.</summary>
    public string CurrentBgmClipName => bgmSource.PlayingClipName;

    /// <summary>The place in the clip and in the section that plays, each from 0 to 1.</summary>
    public ReadOnlyReactiveProperty<(float Clip, float Section)> CurrentBgmNormalizedProgress => bgmSource.PlayingClipNormalizedProgress;

    /// <summary>The names of pieces that have faded out.</summary>
    public Observable<string> StopBgmObservable => stopBgmSubject;

    public MixerGroup? GetMixerGroup(string key) => Mixer.Find(key);

    public void PlayBgm(string key, bool force = false) => Play(SoundGroup.Bgm, key, BgmFade, loop: true, force);

    /// <summary>Loops a section; negative seconds stand for the clip's begin and end.</summary>
    public void PlayBgm(AudioClip? clip, float startAt = -1, float endAt = -1, bool restartClipAfterLoop = false, bool force = false)
    {
        if (clip.Live() is not null) bgmSource.Play(clip!, BgmFade, loop: true, startAt, endAt, restartClipAfterLoop, force);
    }

    /// <summary>Loops a section whose end fades into its begin, or into the whole clip.</summary>
    public void PlayBgmLoopWithFade(AudioClip? clip, float startAt, float endAt, bool restartClipAfterLoop) =>
        PlayFadingPass(clip, startAt, endAt, restartClipAfterLoop, force: false);

    /// <summary>
    /// Each pass plays once and starts the next from its finish callback. With 10, 30 and whole
    /// false, every pass runs from 10 to 30; with whole true, only the first does, and later ones
    /// get -1 and -1, the entire clip.
    /// </summary>
    void PlayFadingPass(AudioClip? clip, float startAt, float endAt, bool whole, bool force)
    {
        // This also ends the chain when the clip has been destroyed between two passes.
        if (clip.Live() is null) return;

        // The next pass is forced, since the one before it still plays.
        bgmSource.Play(clip!, BgmFade, loop: false, startAt, endAt, force: force,
            onFinishNonLoop: () => PlayFadingPass(clip, whole ? -1 : startAt, whole ? -1 : endAt, whole, force: true));
    }

    /// <summary>Plays a clip once, then goes over to other music.</summary>
    public void PlayBgmOneShot(AudioClip? clip, string defaultLoopBgmKey) => PlayBgmOneShot(clip, -1, -1, defaultLoopBgmKey);

    public void PlayBgmOneShot(AudioClip? clip, float startAt, float endAt, string defaultLoopBgmKey)
    {
        // Without a usable clip the default music starts at once, since no finish callback would
        // ever come to start it.
        if (clip.Live() is null) PlayBgm(defaultLoopBgmKey);
        else bgmSource.Play(clip!, BgmFade, loop: false, startAt, endAt, onFinishNonLoop: () => PlayBgm(defaultLoopBgmKey));
    }

    public void PauseBgmLoop(float fadeDuration = PauseFade) => bgmSource.PauseLoop(fadeDuration);

    public void UnpauseBgmLoop() => bgmSource.UnpauseLoop();

    public void UnpauseBgmLoop(float startAt, float fadeDuration) => bgmSource.UnpauseLoop(startAt, fadeDuration);

    public void ClearBgmPauseCache() => bgmSource.ClearBgmPauseCache();

    public void PlaySystemSe(string key) => Play(SoundGroup.SystemSe, key, loop: false);

    public void PlayCharacterSe(string key) => Play(SoundGroup.CharacterSe, key, loop: false);

    public void PlayVoice(string key) => Play(SoundGroup.Voice, key, loop: false);

    public void PlayJingle(string key) => Play(SoundGroup.Jingle, key, loop: false);

    public void Play(SoundGroup group, string key, bool loop) => Play(group, key, duration: 0, loop, force: false);

    public void PlayForClip(SoundGroup group, AudioClip? clip, bool loop) => Play(group, clip, duration: 0, loop, force: false);

    public void Play(SoundGroup group, string key, float duration, bool loop, bool force)
    {
        if (string.IsNullOrEmpty(key)) return;
        // Comes before the return below, so the expected load is reset even when the asked music
        // is already playing.
        if (group == SoundGroup.Bgm) bgmSource.Expect(loading: null);
        // Music is skipped only if the same key plays and force is false; other groups are skipped
        // while a scene loads, whatever force says.
        if (group == SoundGroup.Bgm ? !force && CurrentBgmClipName == key : sceneLoading) return;

        // A key ending in "-P" names a room item, whose clip comes from the ISoundItem on its
        // template. A missing template or component gives null, which the overload by clip
        // ignores.
        var clip = key.EndsWith(SoundItemKey, StringComparison.Ordinal)
            ? soundItemAssetWaiter.LoadAsync(key, "").Select(template => template?.Get<ISoundItem>()?.SoundAsset)
            : repository.LoadAsync(group, key, "");
        // Ending with the token keeps a load that arrives after Dispose from playing on destroyed
        // sources.
        var loading = clip.TakeUntil(ended.Token).Subscribe(loaded => Play(group, loaded, duration, loop, force));
        if (group == SoundGroup.Bgm) bgmSource.Expect(loading);
    }

    public void Play(SoundGroup group, AudioClip? clip, float duration, bool loop, bool force)
    {
        // The scene is checked again here, because an effect may have been requested before
        // StopAll and finish loading after it.
        if (clip.Live() is not { } sound || sceneLoading && group != SoundGroup.Bgm) return;

        switch (group)
        {
            case SoundGroup.Bgm: bgmSource.Play(sound, duration, loop, force: force); break;
            // Jingles and voices play once even if the caller asks for a loop. LoopSe has no
            // source in this class and ends in the exception.
            case SoundGroup.Jingle: jingleSource.Play(sound, loop: false); break;
            case SoundGroup.Voice: voiceSource.Play(sound, loop: false); break;
            case SoundGroup.SystemSe: systemSeSource.Play(sound, loop); break;
            case SoundGroup.CharacterSe: characterSeSource.Play(sound, loop); break;
            default: throw new NotSupportedException("non supported");
        }
    }

    /// <summary>Music and jingles can't be stopped this way.</summary>
    public void Stop(SoundGroup group, string key)
    {
        var source = group switch
        {
            SoundGroup.Voice => voiceSource,
            SoundGroup.SystemSe => systemSeSource,
            SoundGroup.CharacterSe => characterSeSource,
            _ => throw new NotSupportedException("non supported"),
        };
        source.Stop(key);
    }

    /// <summary>Silences everything but music until <see cref="Restart"/>.</summary>
    public void StopAll()
    {
        // The flag stays up after the sources fall silent, so effects still being loaded are
        // turned away on arrival.
        sceneLoading = true;
        foreach (var source in Effects) source.StopAll();
    }

    /// <summary>
    /// Only lets new effects through; those stopped or refused in the meantime are not replayed.
    /// </summary>
    public void Restart() => sceneLoading = false;

    public void Dispose()
    {
        // Cancelled first, so that neither a finished load nor a change of the window can reach
        // the sources destroyed below.
        ended.Cancel();
        Tween.Kill(this);
        bgmSource.Dispose();
        foreach (var source in Effects) source.Dispose();
    }

    /// <summary>Nobody wants to hear a room that they have put away.</summary>
    void Hush(bool minimised)
    {
        // The running fade is dropped so that two don't write Volume.Hush at once. The new one
        // starts from the present value: a window restored at 40 decibels fades from 40 to 0.
        Tween.Kill(this);
        Tween.Value(this, Volume.Hush, minimised ? Hushed : 0, HushFade, decibels => Volume.Hush = decibels);
    }

    /// <summary>
    /// StopAll and Dispose both go through this list, so a new effect source must be added here;
    /// music is left out because it outlasts StopAll.
    /// </summary>
    SeSource[] Effects => [characterSeSource, jingleSource, voiceSource, systemSeSource];
}
