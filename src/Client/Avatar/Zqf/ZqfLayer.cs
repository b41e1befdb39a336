namespace Varnel.Ostrel.Avatar.Zqf;

using static ZqfObjectDef;

/// <summary>Key frames in the order of their times; one of them shows at a time.</summary>
public sealed class ZqfLayer
{
    /// <summary>The layer of this name only gives the clip its bounds.</summary>
    const string BoundsLayer = "_display_rect";

    readonly List<ZqfFrame> frames = [];

    internal ZqfLayer(ZqfTreeReader reader)
    {
        Name = reader.ReadString();
        while (reader.ReadNodeCode() == RENDERABLE_TYPES.FRAME)
            frames.Add(reader.Nested(() => new ZqfFrame(reader, frames.LastOrDefault())));
    }

    public string Name { get; }
    public IReadOnlyList<ZqfFrame> Frames => frames;
    public Rect Rect => frames.FirstOrDefault()?.Rect ?? default;

    internal void MeshBuild(ZqfObjMovieClip player)
    {
        if (Name == BoundsLayer) return;

        foreach (var frame in frames) frame.MeshBuild(player);
    }

    /// <summary>The last key frame shows from its time on, and also before the first one's.</summary>
    internal void Update(in ZqfPlacement at)
    {
        if (Name == BoundsLayer || frames.Count == 0) return;

        for (var i = 1; i < frames.Count; i++)
            if (frames[i - 1].Time <= at.Elapsed && at.Elapsed < frames[i].Time)
            {
                frames[i - 1].Update(at, frames[i]);
                return;
            }
        frames[^1].Update(at, next: null);
    }
}
