namespace Engine;

/// <summary>Of its toggles one is on, and the last one stays on unless none is allowed.</summary>
public sealed class ToggleGroup : Component
{
    [FromTemplate] public bool AllowNone { get; set; }

    internal List<Toggle> Members { get; } = [];
}
