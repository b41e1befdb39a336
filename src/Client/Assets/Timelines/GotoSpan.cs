namespace Varnel.Ostrel;

/// <summary>Jumps to the span of that name on the track "StateControl", when it begins or when it ends.</summary>
public sealed class GotoSpan : SpanAction
{
    public enum GotoTiming { Start, End }

    [FromTemplate] string label = "";
    [FromTemplate] GotoTiming timing = GotoTiming.Start;

    public override void OnEnter(Timeline timeline)
    {
        if (timing == GotoTiming.Start) JumpToLabel(timeline);
    }

    public override void OnLeave(Timeline timeline)
    {
        if (timing == GotoTiming.End) JumpToLabel(timeline);
    }

    void JumpToLabel(Timeline timeline)
    {
        if (timeline.Find("StateControl")?.Spans.FirstOrDefault(span => span.Name == label) is { } target) timeline.Time = target.Start;
    }
}
