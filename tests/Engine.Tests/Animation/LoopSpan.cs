/*
 * Sends the timeline back by the span's length each time the span is left, until it has played
 * Loop times.
 */
namespace Engine.Tests.Animation;

/// <summary>Plays its span several times.</summary>
sealed class LoopSpan : SpanAction
{
    [FromTemplate] public int Loop = 1;
    int played;

    public override void OnPlay(Timeline timeline) => played = 0;

    public override void OnLeave(Timeline timeline)
    {
        // With Loop at 3, the first two leaves jump back and the third lets time go on.
        if (++played < Loop) timeline.Time -= Span.Length;
    }
}
