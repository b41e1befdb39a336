namespace Engine;

/// <summary>A transition from one state to another.</summary>
public sealed class ControllerWay
{
    /// <summary>Empty: from any other state.</summary>
    [FromTemplate] public string From { get; internal set; } = "";
    [FromTemplate] public string To { get; internal set; } = "";

    /// <summary>Flags and triggers that must be set, or with "!" must not; "end" holds once the state has played through.</summary>
    [FromTemplate] public string[] When { get; internal set; } = ["end"];

    /// <summary>Seconds.</summary>
    [FromTemplate] public float Fade { get; internal set; }
}
