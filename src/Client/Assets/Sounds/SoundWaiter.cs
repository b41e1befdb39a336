namespace Varnel.Ostrel;

using Corvel.Asset;

/// <summary>Loads sounds by kind and key, and keeps them until <see cref="Compress"/>.</summary>
public sealed class SoundWaiter() : AssetWaiter<AudioClip>("sound/")
{
    /// <summary>By group: its folder, and how many clips it keeps.</summary>
    static readonly (string Folder, int Kept)[] groups = [("bgm", 0), ("jingle", 0), ("voice", 0), ("se", 3), ("se", 0), ("se", 0)];

    // Oldest first.
    readonly OrderedDictionary<string, AudioClip>[] audioClips = Array.ConvertAll(groups, _ => new OrderedDictionary<string, AudioClip>());

    readonly Dictionary<string, (int Start, int End)> loopPoints = [];

    /// <summary>A cached clip whose samples were unloaded is decoded again: built-in clips have no bundle to come from.</summary>
    public Observable<AudioClip?> LoadAsync(SoundGroup group, string assetName, string variant) =>
        audioClips[(int)group].GetValueOrDefault(assetName).Live() is { } known
            ? Observable.Return<AudioClip?>(known)
            : LoadAsync($"{groups[(int)group].Folder}/{assetName}", assetName, variant).Do(clip =>
            {
                if (clip is not null) Keep(group, assetName, clip);
            });

    /// <summary>For clips that come with the program.</summary>
    public void SetCache(SoundGroup group, IEnumerable<AudioClip> clips)
    {
        foreach (var clip in clips) Keep(group, clip.Name, clip);
    }

    /// <summary>In samples; both 0 for a clip that has none.</summary>
    public (int Start, int End) GetLoopPoint(string key) => loopPoints.GetValueOrDefault(key);

    public void SetLoopPoints(LoopPoints settings)
    {
        loopPoints.Clear();
        foreach (var point in settings.points) loopPoints[point.FileName] = (point.Start, point.End);
    }

    /// <summary>Gives memory back. Music may still play, so it is only forgotten.</summary>
    public void Compress()
    {
        foreach (var group in Enum.GetValues<SoundGroup>())
        {
            var clips = audioClips[(int)group];
            while (clips.Count > groups[(int)group].Kept)
            {
                if (group != SoundGroup.Bgm) clips.GetAt(0).Value.Unload();
                clips.RemoveAt(0);
            }
        }
    }

    void Keep(SoundGroup group, string name, AudioClip clip)
    {
        audioClips[(int)group].Remove(name);
        audioClips[(int)group].Add(name, clip);
    }
}
