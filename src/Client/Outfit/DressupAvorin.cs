namespace Varnel.Ostrel.Outfit;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>An avatar that is being dressed: a working copy of its outfit with an undo history, and the figure that follows it.</summary>
public sealed partial class DressupAvorin : IDisposable
{
    public const int kMaxUndoCount = 10;
    const float BlendTime = 0.1f;

    readonly Node rootObject;
    readonly LayeringCount layeringCount;
    readonly List<Coordinate> coordHistory = [];
    readonly Dictionary<string, int> personalityIndex = [];
    readonly Property<bool> emptyFashionNotice = new(false);
    readonly Property<int> undoCountNotice = new(0);

    /// <param name="avorin">Built from the same outfit. It moves below a new root, and is destroyed with this.</param>
    public DressupAvorin(Avorin avorin, Coordinate coordinate, LayeringCount layeringCount)
    {
        Entity = avorin;
        rootObject = new("AvorinRoot") { Position = avorin.GetPosition() };
        avorin.Node.SetParent(rootObject);
        avorin.Node.Position = default;
        Coordinate = coordinate.Clone();
        this.layeringCount = layeringCount;
        foreach (var type in ColoredParts) NoteColorChoices(type, avorin.FindItem(Wearing.ToId(type)));
        UpdateEmptyFashionNotice();
    }

    public Avorin Entity { get; }

    /// <summary>The working copy. It takes a change at once, the figure when its items have loaded.</summary>
    public Coordinate Coordinate { get; }
    public Wearing Wearing => Coordinate.Wearing;
    public FaceAdjustInfo FaceAdjust => Coordinate.FaceAdjust;

    /// <summary>An outfit of default height may come without it.</summary>
    public BodyAdjustInfo? BodyAdjust => Coordinate.BodyAdjust;
    public ColorInfo ColorInfo => Coordinate.Color;
    public ColorInfo ExpandColorInfo => Coordinate.ExpandColor;

    /// <summary>True while nothing but face parts is worn.</summary>
    public ReadOnlyReactiveProperty<bool> EmptyFashionNotice => emptyFashionNotice;
    public ReadOnlyReactiveProperty<int> UndoCountNotice => undoCountNotice;

    /// <summary>Which of its actions the worn perfume shows next.</summary>
    public int CurrentPersonalityIndex => personalityIndex.GetValueOrDefault(Coordinate.PerfumeId);

    public void Dispose()
    {
        Entity.Node.Destroy();
        rootObject.Destroy();
    }

    public void UpdateEmptyFashionNotice() => emptyFashionNotice.Value = Wearing.ToFashionIds().Count == 0;

    /// <summary>Remembers the outfit as it is. The oldest of more than ten is forgotten.</summary>
    public void PushHistory()
    {
        coordHistory.Add(Coordinate.Clone());
        if (coordHistory.Count > kMaxUndoCount) coordHistory.RemoveAt(0);
        undoCountNotice.Value = coordHistory.Count;
    }

    /// <summary>The outfit remembered last, for the caller to apply; null if there is none.</summary>
    public Coordinate? PopHistory()
    {
        if (coordHistory is not [.., var newest]) return null;

        coordHistory.RemoveAt(coordHistory.Count - 1);
        undoCountNotice.Value = coordHistory.Count;
        return newest;
    }

    /// <summary>Changes the perfume, unless it is worn already.</summary>
    /// <param name="play">Shows one of the new personality's actions; else the avatar idles.</param>
    public void UpdatePersonality(PersonalityConfig? personality, bool play)
    {
        if (personality == null || Coordinate.PerfumeId == personality.PerfumeId) return;

        Coordinate.PerfumeId = personality.PerfumeId;
        Entity.Animation.UpdatePersonality(personality);
        if (play) PlayRandomPersonalityAction();
        else PlayAnimation(AnimationType.Idle, BlendTime, loop: true);
    }

    /// <summary>Each perfume goes on through its actions where it left off.</summary>
    public void PlayRandomPersonalityAction()
    {
        if (Entity.Personality is not { } personality) return;

        personalityIndex[Coordinate.PerfumeId] = personality.GetPersonalityAction(CurrentPersonalityIndex, out var action);
        PlayAnimationOneShot(action);
    }

    public void PlayAnimation(AnimationType type, float blendTime, bool loop) => Entity.Animation.Play(type, blendTime, loop);

    public void PlayAnimation(string path, float blendTime, bool loop) => Entity.Animation.Play(path, blendTime, loop);

    public void PlayAnimationOneShot(AnimationType type) => PlayAnimation(type, BlendTime, loop: false);

    public void PlayAnimationOneShot(string path) => PlayAnimation(path, BlendTime, loop: false);

    /// <summary>Plays the clips one after another, each once.</summary>
    public void PlayAnimations(IReadOnlyList<string> paths, float blendTime, int index = 0)
    {
        if (index < paths.Count)
            Entity.Animation.Play(paths[index], blendTime, loop: false, () => PlayAnimations(paths, blendTime, index + 1));
    }

    public IEnumerable<string> GetAnimationPaths(IEnumerable<AnimationType> types) => Entity.Animation.GetAnimationPaths(types);

    /// <summary>In the world.</summary>
    public Vector3 GetPosition() => rootObject.WorldPosition;

    public void SetPosition(Vector3 position) => rootObject.WorldPosition = position;

    public float GetScale() => Entity.GetScale();

    public void SetScale(float scale) => Entity.SetScale(scale);

    public AvorinDef.Direction GetDirection() => Entity.GetDirection();

    public void SetDirection(AvorinDef.Direction direction) => Entity.SetDirection(direction);

    public void PauseSpringBones() => Entity.PauseSpringBones();

    public void ResumeSpringBones() => Entity.ResumeSpringBones();
}
