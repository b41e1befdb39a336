namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Proto;

/// <summary>
/// Lets one avatar act. A type of animation leads to a clip by the worn items or else by the personality; after a clip that doesn't loop
/// the avatar idles. What has no clip finishes at once, and what is replaced before its end never calls back.
/// </summary>
public sealed partial class AvorinAnimation : IDisposable
{
    const float DefaultBlendTime = 0.1f;

    readonly AvorinActionEventCore actionEvent;
    readonly PlayableAnimation animation;
    readonly Func<string, Observable<Clip?>> loadClipAsync;
    readonly Dictionary<AnimationType, string> fashionActMap = [];
    readonly SerialDisposable pendingClip = new(), pendingDefault = new();
    readonly Signal<AnimationType> clearObject = new();
    readonly Signal<Unit> resetFacial = new();
    readonly RestPose facingRest, frameRest;
    AnimationType lastPlayType;
    SoundParam lastPlaySound;
    bool lastPlayLoop;

    /// <summary>Set for good by the first still pose: from then on events make no sound.</summary>
    bool pauseMode;

    public AvorinAnimation(Node rootBone, AvorinActionEventCore actionEvent, Func<string, Observable<Clip?>> loadClipAsync)
    {
        this.actionEvent = actionEvent;
        this.loadClipAsync = loadClipAsync;
        facingRest = new(rootBone.Find(AvorinDef.LeftDown));
        frameRest = new(rootBone.Find($"{AvorinDef.LeftDown}/{AvorinDef.BoneDownFrame}"));
        Animator = rootBone.Get<Animator>() ?? rootBone.Add<Animator>();
        animation = new(Animator);
        animation.EventObservable.Subscribe(what => actionEvent.Action(what, pauseMode)).AddTo(rootBone);
        animation.PlayedDefaultObservable.Merge(animation.RestartObservable).Subscribe(ChangeClip).AddTo(rootBone);
    }

    /// <summary>Reports the bone's name and the object that a clip has put on it.</summary>
    public event Action<string, Node>? OnActionObjectLoaded
    {
        add => actionEvent.OnActionObjectLoaded += value;
        remove => actionEvent.OnActionObjectLoaded -= value;
    }

    public event Action<Node>? OnActionObjectRemoved
    {
        add => actionEvent.OnActionObjectRemoved += value;
        remove => actionEvent.OnActionObjectRemoved -= value;
    }

    /// <summary>What timelines bind to.</summary>
    public Animator Animator { get; }

    /// <summary>The name of the clip that plays, or "".</summary>
    public string CurrentAnimation => animation.CurrentAnimation;

    /// <summary>The type last played; idling, once that has ended.</summary>
    public AnimationType CurrentType => lastPlayType;

    /// <summary>Reports the type last played whenever a clip begins, or begins again.</summary>
    public Observable<AnimationType> ClearObjectObservable => clearObject;

    /// <summary>Reports each still pose.</summary>
    public Observable<Unit> ResetFacialObservable => resetFacial;

    /// <summary>Empty if the avatar can't do that.</summary>
    public string GetAnimationPath(AnimationType type) =>
        personality.Value is { } config ? fashionActMap.GetValueOrDefault(type) ?? config.GetAnimationPath(type) : "";

    /// <summary>The clips to load ahead for these types.</summary>
    public IEnumerable<string> GetAnimationPaths(IEnumerable<AnimationType> types) =>
        types.Select(GetAnimationPath).Where(path => path != "");

    public void Play(AnimationType type, bool loop, Action? onFinish = null) => Play(type, DefaultBlendTime, loop, onFinish);

    public void Play(AnimationType type, float blendTime, bool loop, Action? onFinish = null) => Play(type, 0, blendTime, loop, onFinish);

    public void Play(AnimationType type, float startNormalizeTime, float blendTime, bool loop, Action? onFinish = null)
    {
        var path = GetAnimationPath(type);
        if (path != "")
        {
            lastPlayType = type;
            lastPlayLoop = loop;
            animation.IsPlayDefault = !StaysSeated;
        }
        Play(path, startNormalizeTime, type is AnimationType.StandUp or AnimationType.Sitting ? 0 : blendTime, loop, onFinish);
    }

    public void Play(string path, float blendTime, bool loop, Action? onFinish = null) => Play(path, 0, blendTime, loop, onFinish);

    public void Play(string path, float startNormalizeTime, float blendTime, bool loop, Action? onFinish = null)
    {
        if (string.IsNullOrEmpty(path))
        {
            onFinish?.Invoke();
            return;
        }

        Load(path, pendingClip, clip =>
        {
            if (clip == null)
            {
                onFinish?.Invoke();
                return;
            }

            Play(clip, blendTime, loop, onFinish);
            if (startNormalizeTime != 0) SetNormalizeTime(Math.Clamp(startNormalizeTime, 0, 1));
        });
    }

    public void Play(Clip? clip, float blendTime, bool loop, Action? onFinish = null)
    {
        if (clip == null) return;

        ChangeClip(clip);
        if (changedPersonality) facingRest.Restore();
        changedPersonality = false;
        var type = lastPlayType;
        Start(clip, subClip: null, blendTime, loop, () =>
        {
            // What follows keeps its own type, with its sound and posture, be it loading already or begun by the callback.
            if (lastPlayType == type && !StaysSeated)
            {
                lastPlayType = AnimationType.Idle;
                lastPlayLoop = true;
            }
            onFinish?.Invoke();
        });
    }

    /// <summary>Plays each clip once, below a looping sub clip. Objects and sounds of what played before stay.</summary>
    public void Play(IReadOnlyList<Clip> clips, Clip? subClip, float blendTime, Action? onFinish = null)
    {
        PlayFrom(0);

        void PlayFrom(int index)
        {
            if (index < clips.Count) Start(clips[index], subClip, blendTime, loop: false, () => PlayFrom(index + 1));
            else onFinish?.Invoke();
        }
    }

    public void PlayPause(Clip clip, float normalizeTime) => PlayPause(clip, subClip: null, normalizeTime);

    /// <summary>Shows one moment of a clip, with the objects that it has brought by then.</summary>
    public void PlayPause(Clip clip, Clip? subClip, float normalizeTime)
    {
        pauseMode = true;
        Start(clip, subClip, blendTime: 0, loop: false, onFinish: null);
        Pause(true);
        SetNormalizeTime(normalizeTime);
        actionEvent.SetObjectNormalizeTime(normalizeTime);
        resetFacial.Raise(default);
    }

    /// <summary>Carries events out silently, then freezes the objects at a time.</summary>
    public void PlayPauseEvent(IEnumerable<ClipEvent> events, float normalizeTime)
    {
        foreach (var what in events) actionEvent.Action(what, pause: true);
        actionEvent.SetObjectNormalizeTime(normalizeTime);
    }

    public void SetNormalizeTime(float normalizeTime) => animation.SetNormalizeTime(normalizeTime);

    public void Pause(bool pause) => animation.Pause(pause);

    public void SetPlaySpeed(float speed) => animation.SetSpeed(speed);

    /// <summary>On, the events of a timeline that is bound to <see cref="Animator"/> are carried out.</summary>
    public void SetTimelineMode(bool on) => Animator.Node.Get<AvorinActionEvent>()?.SetCore(on ? actionEvent : null);

    /// <summary>The first of the objects that clips have brought whose name ends like this.</summary>
    public Node? FindRuntimeObject(string key) => actionEvent.FindObject(key);

    public void SetObjectRepository(IObjectRepository? repository) => actionEvent.SetObjectRepository(repository);

    /// <summary>Takes the clips that worn items bring; a later item wins. A loop that one of them replaces changes at once.</summary>
    public void UpdateOverride(IReadOnlyList<AvorinItem> items)
    {
        fashionActMap.Clear();
        foreach (var (type, path) in items.SelectMany(item => item.GetOverrideAction()?.AsEnumerable() ?? []))
            if (path != "") fashionActMap[type] = path;

        if (lastPlayLoop && fashionActMap.TryGetValue(lastPlayType, out var wanted) && wanted != CurrentAnimation)
            Play(lastPlayType, blendTime: 0, loop: true);
    }

    public void UpdateFrame() => animation.UpdateFrame();

    public void Dispose()
    {
        StopTypeSound();
        pendingClip.Dispose();
        pendingDefault.Dispose();
        animation.Dispose();
    }

    bool StaysSeated => lastPlayType is AnimationType.SitDown or AnimationType.Sitting;

    void Start(Clip clip, Clip? subClip, float blendTime, bool loop, Action? onFinish)
    {
        pendingClip.Disposable = null;
        animation.Play(clip, subClip, blendTime, loop, onFinish);
    }

    /// <summary>Ends the load that was pending. A clip from the cache arrives inside this call.</summary>
    void Load(string path, SerialDisposable pending, Action<Clip?> arrive)
    {
        if (pending.IsDisposed) return;

        var load = new SingleAssignmentDisposable();
        pending.Disposable = load;
        load.Disposable = loadClipAsync(path).Subscribe(arrive);
    }

    /// <summary>Clears away what the last pass has left, and starts the sound of the next.</summary>
    void ChangeClip(Clip clip)
    {
        frameRest.Restore();
        actionEvent.DelObject(AvorinActionEventCore.AllPassing);
        clearObject.Raise(lastPlayType);
        if (personalityObjects.Count > 0) RenewPersonalityObjects(clip);

        StopTypeSound();
        if (personality.Value?.TryGetSoundParam(lastPlayType, out lastPlaySound) == true)
            actionEvent.PlaySe(lastPlaySound.group, lastPlaySound.name, lastPlaySound.loop);
    }

    void StopTypeSound()
    {
        if (lastPlaySound.IsValid) actionEvent.StopSe(lastPlaySound.group, lastPlaySound.name);
        lastPlaySound = default;
    }

    /// <summary>Where a node stood before any clip moved it.</summary>
    sealed class RestPose(Node? node)
    {
        readonly Vector3 position = node?.Position ?? default, angles = node?.Angles ?? default, scale = node?.Scale ?? default;

        public void Restore()
        {
            if (node == null) return;

            node.Position = position;
            node.Angles = angles;
            node.Scale = scale;
        }
    }
}
