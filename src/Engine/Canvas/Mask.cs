namespace Engine;

/// <summary>Hides what lies below it in the tree and outside its box. The corners may be round.</summary>
public sealed class Mask : Component
{
    [FromTemplate] public float Radius { get; set; }
    [FromTemplate] public bool ShowsItself { get; set; } = true;
}
