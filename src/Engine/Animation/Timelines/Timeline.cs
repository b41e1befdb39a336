namespace Engine;

/// <summary>Plays the tracks of an asset together. What it is bound to belongs to it from Play to Stop.</summary>
public sealed partial class Timeline : Component
{
    Track[]? roots;
    Track[] tracks = [];
    (Track Track, Span Span)[] spans = [];
    Cue[] cues = [];
    double time;
    float speed = 1;

    [FromTemplate]
    public TimelineAsset? Asset
    {
        get;
        set
        {
            Stop();
            field = value;
            roots = null;
        }
    }

    /// <summary>Seconds. Setting it seeks: the cues in between don't fire.</summary>
    public double Time
    {
        get => time;
        set
        {
            if (value == time) return;

            turns++;
            time = Math.Max(0, value);
            if (time != passed) Arrive();
        }
    }

    /// <summary>0 freezes the current frame until the next Play.</summary>
    [FromTemplate]
    public float Speed
    {
        get => speed;
        set
        {
            speed = value;
            if (value == 0) turns++;
        }
    }

    /// <summary>The end of the last marker or unmuted span.</summary>
    public double Duration
    {
        get
        {
            var end = 0.0;
            foreach (var track in Ready())
                if (!track.Muted) end = Math.Max(end, track.Duration);
            foreach (var marker in Asset?.Markers ?? []) end = Math.Max(end, marker.Time);
            return end;
        }
    }

    public bool Playing { get; private set; }

    [FromTemplate] internal TrackBinding[] Binds { get; set; } = [];

    public IReadOnlyList<Track> Roots => Ready();

    /// <summary>It came to its end or was stopped.</summary>
    public Signal<Unit> Stopped { get; } = new();

    /// <summary>The first track of that name, groups and what is in them included.</summary>
    public Track? Find(string name)
    {
        Ready();
        return Array.Find(tracks, track => track.Name == name);
    }

    /// <summary>Lets a track move an animator; null frees it.</summary>
    public void Bind(Track track, Animator? target) => track.Target = target;

    /// <summary>Resumes from the current time, or from the start if it has reached the end.</summary>
    public void Play()
    {
        if (Destroyed) return;

        if (speed == 0) speed = 1;
        if (Playing) return;

        if (time >= Duration) time = 0;
        Playing = true;
        cues = Cue.Of(Asset?.Markers ?? [], spans);
        if (!held.Contains(this)) held.Add(this);
        Arrive();
        foreach (var (track, span) in spans)
            if (!track.Silent && span.Action is { } action) Guarded(() => action.OnPlay(this));
    }

    /// <summary>Releases all that it animates and rewinds.</summary>
    public void Stop()
    {
        held.Remove(this);
        turns++;
        time = 0;
        Silence();
        if (!Playing) return;

        Playing = false;
        Stopped.Raise(default);
    }

    protected override void OnDestroy()
    {
        held.Remove(this);
        Playing = false;
    }

    protected override void OnDisable() => Silence();

    Track[] Ready()
    {
        if (roots != null) return roots;

        roots = Array.ConvertAll(Asset?.Tracks ?? [], track => track.Copy());
        tracks = [.. roots.SelectMany(track => track.All)];
        spans = [.. tracks.SelectMany(track => track.Spans, (track, span) => (track, span))];
        foreach (var bind in Binds)
            foreach (var track in tracks)
                if (track.Name == bind.Track) track.Target = bind.To;
        return roots;
    }
}
