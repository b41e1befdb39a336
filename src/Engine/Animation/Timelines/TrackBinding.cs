namespace Engine;

/// <summary>Binds the tracks with a certain name to an animator.</summary>
public sealed class TrackBinding
{
    [FromTemplate] public string Track { get; internal set; } = "";
    [FromTemplate] public Animator To { get; internal set; } = null!;
}
