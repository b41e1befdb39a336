namespace Engine;

/// <summary>A word that a timeline says at a moment.</summary>
public sealed class Marker
{
    [FromTemplate] public double Time { get; internal set; }
    [FromTemplate] public string Text { get; internal set; } = "";
}
