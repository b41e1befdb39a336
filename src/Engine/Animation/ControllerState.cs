namespace Engine;

/// <summary>Plays a clip while an animator is in it.</summary>
public sealed class ControllerState
{
    [FromTemplate] public string Name { get; internal set; } = "";
    [FromTemplate] public Clip? Clip { get; internal set; }
    [FromTemplate] public bool Loop { get; internal set; }
    [FromTemplate] public StateHook? Hook { get; internal set; }
}
