/*
 * Walks a canvas's node tree depth first and hands the painter each node's own drawables before
 * those of its children. Fading and mask bounds travel down as arguments, so siblings don't affect
 * each other. The clip is state held by the painter: a node with a mask sets it before painting
 * and must take it back after its children.
 */
namespace Engine;

/// <summary>Paints a canvas in tree order. What a mask hides isn't painted.</summary>
readonly ref struct CanvasWalk(IPainter painter, Matrix3x2 view)
{
    public static Vector4 Everything => new(float.NegativeInfinity, float.NegativeInfinity, float.PositiveInfinity, float.PositiveInfinity);

    /// <param name="visible">Left, bottom, right and top of what the masks above leave.</param>
    public void Visit(Node node, float alpha, Vector4 visible)
    {
        Mask? mask = null;
        ScrollView? scroll = null;
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
            switch (components[i])
            {
                case Group { On: true } group: alpha *= group.Alpha; break;
                case Mask { On: true } found: mask = found; break;
                case ScrollView { On: true } found: scroll = found; break;
            }
        if (alpha <= 0) return;

        if (mask != null)
        {
            var area = node.World.Flat * view;
            var box = mask.Box.Rect;
            var seen = box.Transform(area);
            visible = new(
                Math.Max(visible.X, seen.Left), Math.Max(visible.Y, seen.Bottom),
                Math.Min(visible.Z, seen.Right), Math.Min(visible.W, seen.Top));
            // Bounds that don't overlap cross over: a mask from 0 to 100 within 150 to 300 leaves
            // 150 to 100. This return, like the one for alpha, comes before Clip, so no Unclip is
            // owed.
            if (visible.X >= visible.Z || visible.Y >= visible.W) return;

            painter.Clip(area, box, mask.Radius);
        }

        for (var i = 0; i < components.Count; i++)
            if (components[i] is Drawable { On: true } drawable && (mask == null || mask.ShowsItself))
            {
                var at = node.World.Flat * view;
                var reach = drawable.Reach.Transform(at);
                if (reach.Left < visible.Z && reach.Right > visible.X && reach.Bottom < visible.W && reach.Top > visible.Y)
                    Painting.Paint(painter, drawable, at, alpha);
            }

        var children = node.OwnChildren;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Running) Visit(children[i], alpha, visible);
        // Painted after the children and before Unclip, so the bar follows the content but stays
        // within this node's mask.
        scroll?.PaintBar(painter, view, alpha);
        if (mask != null) painter.Unclip();
    }
}
