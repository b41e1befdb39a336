namespace Engine;

/// <summary>A keyframe animation of the nodes below an animator, with its events.</summary>
public sealed class Clip : Thing
{
    [FromTemplate] double length;
    [FromTemplate] ClipCurve[] curves = [];
    [FromTemplate] ClipEvent[] events = [];
    ClipEvent[]? ordered;

    public Clip() { }

    internal Clip(string name, double length, ClipCurve[] curves, params ClipEvent[] events)
    {
        Name = name;
        this.length = length;
        this.curves = curves;
        this.events = events;
    }

    /// <summary>Seconds. Defaults to the time of the last key or event.</summary>
    public double Length => length > 0 ? length
        : length = curves.SelectMany(curve => curve.Keys).Select(key => key.Time).Concat(events.Select(one => one.Time))
            .DefaultIfEmpty().Max();

    /// <summary>In the order of their times.</summary>
    public IReadOnlyList<ClipEvent> Events => Ordered;

    internal ClipEvent[] Ordered => ordered ??= [.. events.OrderBy(one => one.Time)];

    internal ClipCurve[] Curves => curves;
}
