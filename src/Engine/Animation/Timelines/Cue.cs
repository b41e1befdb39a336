/*
 * Flattens a timeline's markers and spans into one array sorted by time, which the timeline walks
 * with an index.
 */
namespace Engine;

/// <summary>A callback that a timeline fires when it passes a certain time.</summary>
readonly record struct Cue(double Time, CueKind Kind, Track? Track, Span? Span, ClipEvent? Event = null, Marker? Marker = null)
{
    public static Cue[] Of(Marker[] markers, (Track, Span)[] spans)
    {
        var all = markers.Select(marker => new Cue(marker.Time, CueKind.Marker, null, null, Marker: marker)).ToList();
        foreach (var (track, span) in spans)
        {
            all.Add(new(span.Start, CueKind.Enter, track, span));
            all.Add(new(span.End, CueKind.Leave, track, span));
            // A 2 s clip looping in a 5 s span makes 3 passes: an event at 1.5 fires at 1.5 and
            // 3.5, while 5.5 is dropped. One exactly at the span's end becomes a LastEvent, to
            // come before Leave.
            all.AddRange(
                from pass in Enumerable.Range(0, span.Passes)
                from one in span.Clip?.Events ?? []
                let time = pass * span.Clip!.Length + one.Time
                where time <= span.Length
                select new Cue(span.Start + time, time < span.Length ? CueKind.Event : CueKind.LastEvent, track, span, one));
        }
        return [.. all.OrderBy(cue => cue.Time).ThenBy(cue => cue.Kind)];
    }
}
