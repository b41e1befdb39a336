namespace Engine;

/// <summary>A named event that a timeline raises at a certain time.</summary>
public sealed class Marker
{
    [FromTemplate] public double Time { get; internal set; }
    [FromTemplate] public string Text { get; internal set; } = "";
}
