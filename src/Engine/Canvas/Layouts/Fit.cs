namespace Engine;

/// <summary>Makes a box as large as its content: its text, or the row, column or grid on it.</summary>
public sealed class Fit : Component
{
    [FromTemplate] public bool Wide { get; set; }
    [FromTemplate] public bool High { get; set; }

    internal override void Switched(bool on) => Layout.Follow(Node);
}
