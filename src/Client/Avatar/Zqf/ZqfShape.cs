/*
 * Reads one shape from the tag stream, then builds and updates it with all it holds. The
 * constructor collects contours and nested items up to the end tag and leaves other tags to the
 * base class. In an update the shape works out one matrix and hands it down to its children and
 * contours.
 */
namespace Varnel.Ostrel.Avatar.Zqf;

using static ZqfObjectDef;

/// <summary>Vector art in a key frame: contours, each over the one before it, and further items.</summary>
public sealed class ZqfShape : ZqfRenderable
{
    readonly List<ZqfContour> contours = [];
    readonly List<ZqfRenderable> children = [];

    internal ZqfShape(ZqfTreeReader reader)
    {
        Type = (SHAPE_TYPES)(byte)reader.File.Read<ushort>();
        // Returns before any tag is read, so these two types keep no contours, no children and the
        // default placement.
        if (Type is SHAPE_TYPES.SHAPE_RECTANGLE or SHAPE_TYPES.SHAPE_OVAL) return;

        while (reader.ReadTag() is not TAG_TYPES.TAG_END and var tag)
        {
            switch ((RENDERABLE_TYPES)tag)
            {
                // A contour gets the Rect read so far, so a rect tag has to come before the
                // contours that need it.
                case RENDERABLE_TYPES.CONTOUR: contours.Add(reader.Nested(() => new ZqfContour(reader, Rect))); break;
                case RENDERABLE_TYPES.SHAPE: children.Add(reader.Nested(() => new ZqfShape(reader))); break;
                case RENDERABLE_TYPES.INSTANCE: children.Add(reader.Nested(() => new ZqfInstance(reader))); break;
                default: ReadPlaceTag(tag, reader.File); break;
            }
        }
    }

    public SHAPE_TYPES Type { get; }
    public IReadOnlyList<ZqfContour> Contours => contours;

    internal override IEnumerable<ZqfMovieClip> Clips => children.SelectMany(child => child.Clips);

    internal override void MeshBuild(ZqfObjMovieClip player)
    {
        foreach (var contour in contours) contour.MeshBuild(player);
        foreach (var child in children) child.MeshBuild(player);
    }

    internal override void Update(in ZqfPlacement above, ZqfRenderable? next = null, float t = 0)
    {
        var own = above with { Matrix = MatrixTowards(next, t) * above.Matrix };
        own.Player.StepForShape();
        // Children get no counterpart to tween towards and just follow this shape's matrix. The
        // order matters because the player's depth runs on: in a still symbol a child shape steps
        // it nearer before these contours are placed.
        foreach (var child in children) child.Update(own);
        foreach (var contour in contours) contour.Update(own);
    }
}
