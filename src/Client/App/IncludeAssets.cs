namespace Varnel.Ostrel;

/// <summary>What widgets share from the start.</summary>
public sealed class IncludeAssets
{
    /// <summary>Shown while a picture loads.</summary>
    [FromTemplate] public Sprite LoadIcon { get; private set; } = null!;

    [FromTemplate] public Friends.FriendTagColorHolder FriendTagColors { get; private set; } = null!;
    [FromTemplate] public Material UiDisableMainMaterial { get; private set; } = null!;
    [FromTemplate] public Material UiDisableChildMaterial { get; private set; } = null!;
}
