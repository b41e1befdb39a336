namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;

/// <summary>
/// Lies beside the timeline of a piece of furniture or a photo pose, and offers its places, tracks and props by name.
/// Only tracks count whose root isn't muted.
/// </summary>
public sealed class TimelineService : Component, IObjectRepository
{
    const string LongGroup = "Long", ShortGroup = "Short";

    /// <summary>Places that are found by their name, wherever they lie in the template.</summary>
    [FromTemplate] Node[] bindTargets = [];

    /// <summary>Where a frozen pose looks good.</summary>
    [FromTemplate] ValidRange[] validSecRanges = [];

    /// <summary>The props and sounds that the events of the avatars' clips name.</summary>
    [FromTemplate] Thing[] timelineObjects = [];

    string? validGroupKey;
    double? pauseTime;

    /// <summary>Counts the stops, so that a play notices its own.</summary>
    int stops;

    public Timeline Director => Node.Get<Timeline>() ?? throw new InvalidOperationException("not found timeline");

    IEnumerable<Track> ValidTracks => Director.Roots.Where(root => !root.Muted).SelectMany(root => root.Children.DefaultIfEmpty(root));

    double Duration => ValidTracks.Max(track => track.Duration);

    public Node? FindTransform(string key) => Array.Find(bindTargets, target => target.Name == key) ?? Node.Find(key);

    public T? Find<T>(string key) where T : Thing =>
        timelineObjects.OfType<T>().FirstOrDefault(thing => thing.Name.Equals(key, StringComparison.OrdinalIgnoreCase));

    /// <summary>Mutes every root track but the group "Long" or "Short".</summary>
    public void SetActiveLongGroup(bool longGroup)
    {
        validGroupKey = longGroup ? LongGroup : ShortGroup;
        foreach (var root in Director.Roots) root.Muted = root.Name != validGroupKey;
    }

    /// <summary>Lets all tracks of a name move an animator.</summary>
    public void Bind(string key, Animator? value)
    {
        if (Director.Asset is null) throw new InvalidOperationException("not found timeline");
        foreach (var track in ValidTracks.Where(track => track.Name == key)) Director.Bind(track, value);
    }

    public void Unbind(string key) => Bind(key, null);

    public IEnumerable<Clip> GetTimelineAnimationClips(string key) => Clips(track => track.Name == key);

    /// <summary>The name of the first span on the first track of that name; empty if there is none.</summary>
    public string GetTimelineAnimationClipName(string targetStream) =>
        ValidTracks.FirstOrDefault(track => track.Name == targetStream)?.Spans.FirstOrDefault(span => span.Clip is not null)?.Name ?? "";

    /// <summary>Without a key, the events of all tracks.</summary>
    public IEnumerable<ClipEvent> GetAnimationEvents(string? key) =>
        Clips(track => string.IsNullOrEmpty(key) || track.Name == key).SelectMany(clip => clip.Events);

    /// <summary>The events up to a share of the duration, by their time within their clip.</summary>
    public IEnumerable<ClipEvent> GetAnimationEvent(string? key, float normalizeTime)
    {
        var time = Duration * normalizeTime;
        foreach (var one in GetAnimationEvents(key))
            if (one.Time <= time) yield return one;
    }

    /// <summary>What the clips put into the avatars' hands.</summary>
    public IEnumerable<string> GetAdditiveObjectNames() =>
        GetAnimationEvents(null).Where(one => one.Name == "AddObject").Select(one => one.Text);

    /// <summary>A random moment for a frozen pose, as a share of the duration.</summary>
    public float GetValidNormalizeValue()
    {
        var ranges = Array.FindAll(validSecRanges, range => range.End > range.Start);
        if (ranges.Length == 0 || validGroupKey == ShortGroup) return Dice.Next(0, 1000) * 0.001f;

        var range = ranges[Dice.Next(0, ranges.Length)];
        return Math.Clamp(Dice.Next(range.Start, range.End) / (float)Duration, 0, 1);
    }

    /// <summary>Holds the timeline at a share of its duration, until <see cref="Stop"/>.</summary>
    public void PlayPause(float normalizeTime)
    {
        Director.Play();
        pauseTime = Duration * normalizeTime;
        Director.Time = pauseTime.Value;
    }

    /// <summary>Plays from a share of the duration. Ends at the end, at <see cref="Stop"/>, or with the object.</summary>
    public async Task PlayAsync(float startNormalizedTime)
    {
        var director = Director;
        var end = Duration;
        var stopsBefore = stops;
        director.Time = end * startNormalizedTime;
        director.Play();
        await Wait.Until(() => stops != stopsBefore || !director.Playing || director.Time >= end);
        if (stops == stopsBefore) director.Stop();
    }

    /// <summary>Jumps to the end.</summary>
    public void Stop()
    {
        stops++;
        pauseTime = null;
        Director.Time = Duration;
    }

    protected override void OnUpdate()
    {
        if (pauseTime is { } time) Director.Time = time;
    }

    protected override void OnDestroy()
    {
        stops++;
        foreach (var sound in timelineObjects.OfType<AudioClip>()) sound.Unload();
    }

    IEnumerable<Clip> Clips(Func<Track, bool> wanted)
    {
        foreach (var span in ValidTracks.Where(wanted).SelectMany(track => track.Spans))
            if (span.Clip is { } clip) yield return clip;
    }

    /// <summary>Seconds from the timeline's start.</summary>
    sealed class ValidRange
    {
        [FromTemplate] public float Start { get; init; }
        [FromTemplate] public float End { get; init; }
    }
}
