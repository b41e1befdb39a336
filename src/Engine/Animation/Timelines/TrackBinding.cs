namespace Engine;

/// <summary>Gives the tracks of a name to an animator.</summary>
public sealed class TrackBinding
{
    [FromTemplate] public string Track { get; internal set; } = "";
    [FromTemplate] public Animator To { get; internal set; } = null!;
}
