namespace Varnel.Ostrel;

/// <summary>Where a clip's loop begins and ends, in samples.</summary>
public sealed class LoopPoint
{
    [FromTemplate] public string FileName { get; set; } = "";
    [FromTemplate] public int Start { get; set; }
    [FromTemplate] public int End { get; set; }
}
