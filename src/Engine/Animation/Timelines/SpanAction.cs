namespace Engine;

/// <summary>Steers a timeline from within. Each timeline has its own.</summary>
public abstract class SpanAction
{
    public Span Span { get; internal set; } = null!;

    /// <summary>The timeline was started.</summary>
    public virtual void OnPlay(Timeline timeline) { }

    /// <summary>Played or jumped into the span.</summary>
    public virtual void OnEnter(Timeline timeline) { }

    /// <summary>Played past the span's end. Jumps don't count.</summary>
    public virtual void OnLeave(Timeline timeline) { }
}
