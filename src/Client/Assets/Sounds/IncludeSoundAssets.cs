namespace Varnel.Ostrel;

/// <summary>Sounds that are heard before anything is downloaded.</summary>
public sealed class IncludeSoundAssets : Thing
{
    [FromTemplate] public List<AudioClip> BgmAssets { get; private set; } = [];
    [FromTemplate] public List<AudioClip> SeAssets { get; private set; } = [];
}
