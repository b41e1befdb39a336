namespace Varnel.Ostrel.Room;

/// <summary>The item of the music slot. It is never seen, and heard only while the room has a player.</summary>
public sealed class SoundItemObject : PotObject, ISoundItem
{
    [FromTemplate] float previewStartAtSeconds = -1;

    [FromTemplate] public AudioClip? SoundAsset { get; private set; }

    /// <summary>The second at which a preview begins; negative for the clip's start.</summary>
    public float PreviewStartAt => previewStartAtSeconds;
}
