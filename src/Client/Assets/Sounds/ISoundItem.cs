namespace Varnel.Ostrel;

/// <summary>A component of room items that carry music.</summary>
public interface ISoundItem
{
    AudioClip? SoundAsset { get; }
}
