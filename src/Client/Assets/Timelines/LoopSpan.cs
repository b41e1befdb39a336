namespace Varnel.Ostrel;

/// <summary>Plays its span so many times; 0 is without end.</summary>
public sealed class LoopSpan : SpanAction
{
    [FromTemplate] int loop = 0;

    int count;

    public override void OnPlay(Timeline timeline) => count = 0;

    public override void OnLeave(Timeline timeline)
    {
        if (loop != 0 && ++count >= loop) return;

        timeline.Time = Span.Start;
    }
}
