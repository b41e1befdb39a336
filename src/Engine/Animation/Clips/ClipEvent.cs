namespace Engine;

/// <summary>Something that happens at a moment of a clip.</summary>
public sealed class ClipEvent
{
    /// <summary>Seconds from the start of the clip.</summary>
    [FromTemplate] public double Time { get; internal set; }
    [FromTemplate] public string Name { get; internal set; } = "";
    [FromTemplate] public string Text { get; internal set; } = "";
    [FromTemplate] public int Number { get; internal set; }
    [FromTemplate] public Thing? Object { get; internal set; }
}
