namespace Varnel.Ostrel;

/// <summary>Repeats its span until somebody stops or moves the timeline.</summary>
public sealed class EndSpan : SpanAction
{
    double startTime;

    public override void OnEnter(Timeline timeline) => startTime = timeline.Time;

    public override void OnLeave(Timeline timeline) => timeline.Time = startTime;
}
