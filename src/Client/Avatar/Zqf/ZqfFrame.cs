/*
 * Reads one key frame's items in file order and later updates them from last to first. ZqfLayer
 * picks the frame for the present time and passes the following one, if any, as the tween's
 * target.
 */
namespace Varnel.Ostrel.Avatar.Zqf;

using static ZqfObjectDef;

/// <summary>The items that a layer shows from a time on. They tween towards the next key frame's items of the same index.</summary>
public sealed class ZqfFrame
{
    readonly List<ZqfRenderable> items = [];

    internal ZqfFrame(ZqfTreeReader reader, ZqfFrame? previous)
    {
        Time = reader.File.Read<uint>();
        // Only the low byte of the two counts: 0x0102 is read as 2.
        TweenType = (TWEEN_TYPES)(byte)reader.File.Read<ushort>();
        Name = reader.ReadString();
        while (reader.ReadNodeCode() is (RENDERABLE_TYPES.INSTANCE or RENDERABLE_TYPES.SHAPE) and var code)
        {
            // The count so far is the index of the item about to be read. A shape or a gap there
            // gives null, and the instance then has no clip to share.
            var before = previous?.items.ElementAtOrDefault(items.Count) as ZqfInstance;
            items.Add(reader.Nested<ZqfRenderable>(
                () => code == RENDERABLE_TYPES.SHAPE ? new ZqfShape(reader) : new ZqfInstance(reader, before)));
        }
    }

    /// <summary>Milliseconds from the clip's start.</summary>
    public uint Time { get; }
    public TWEEN_TYPES TweenType { get; }
    public string Name { get; }
    public IReadOnlyList<ZqfRenderable> Renderables => items;
    public Rect Rect => items.Select(item => item.Rect).DefaultIfEmpty().Aggregate(UnionRect);

    internal void MeshBuild(ZqfObjMovieClip player)
    {
        for (var i = items.Count - 1; i >= 0; i--) items[i].MeshBuild(player);
    }

    internal void Update(in ZqfPlacement at, ZqfFrame? next)
    {
        if (TweenType == TWEEN_TYPES.TWEEN_NONE) next = null;
        // Key frames at 100 and 200 give 0.5 at 150. ZqfLayer passes a next frame only while the
        // time lies between the two, so the unsigned subtraction can't wrap, nor the divisor be
        // zero.
        var t = next == null ? 0 : (float)(at.Elapsed - Time) / (next.Time - Time);
        for (var i = items.Count - 1; i >= 0; i--) items[i].Update(at, i < next?.items.Count ? next.items[i] : null, t);
    }
}
