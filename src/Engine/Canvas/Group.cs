namespace Engine;

/// <summary>Fades all its descendants together, and can let touches through to what lies behind.</summary>
public sealed class Group : Component
{
    [FromTemplate] public float Alpha { get; set; } = 1;
    [FromTemplate] public bool TakesHits { get; set; } = true;
}
