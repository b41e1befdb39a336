namespace Engine;

/// <summary>A line of spans, or a group of other tracks.</summary>
public sealed class Track
{
    [FromTemplate] Track[] tracks = [];
    [FromTemplate] Span[] spans = [];
    Track? group;

    public Track() { }

    internal Track(string name, params Span[] spans)
    {
        Name = name;
        this.spans = spans;
    }

    internal Track(string name, params Track[] tracks)
    {
        Name = name;
        this.tracks = tracks;
    }

    [FromTemplate] public string Name { get; internal set; } = "";

    /// <summary>Shows, sounds and fires nothing, nor does anything in it.</summary>
    [FromTemplate] public bool Muted { get; set; }

    public IReadOnlyList<Track> Children => tracks;
    public IReadOnlyList<Span> Spans => spans;

    /// <summary>The end of its last span, or of its longest track that isn't muted.</summary>
    public double Duration
    {
        get
        {
            var end = 0.0;
            foreach (var span in spans) end = Math.Max(end, span.End);
            foreach (var track in tracks)
                if (!track.Muted) end = Math.Max(end, track.Duration);
            return end;
        }
    }

    internal bool Silent => Muted || group is { Silent: true };

    internal Animator? Target { get; set; }

    internal IEnumerable<Track> All => tracks.SelectMany(track => track.All).Prepend(this);

    internal Track Copy()
    {
        var copy = new Track
        {
            Name = Name,
            Muted = Muted,
            tracks = Array.ConvertAll(tracks, track => track.Copy()),
            spans = Array.ConvertAll(spans, span => span.Copy()),
        };
        foreach (var track in copy.tracks) track.group = copy;
        return copy;
    }

    /// <summary>The span shown at a time: the latest that has begun, which holds its last frame.</summary>
    internal Span? At(double time)
    {
        Span? found = null;
        foreach (var span in spans)
            if (span.Clip != null && span.Start <= time && (found == null || span.Start >= found.Start)) found = span;
        return found;
    }
}
