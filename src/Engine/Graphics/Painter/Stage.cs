namespace Engine;

/// <summary>All that can be seen in this frame, in the order of the tree.</summary>
static class Stage
{
    readonly record struct Item(int Layer, int Order, double Depth, int Index, IPainted Painted, Matrix3x2 At);

    static readonly List<IPainted> world = [], overlays = [];
    static readonly List<Item> sorted = [];
    static readonly Comparison<Item> order = static (a, b) =>
        a.Layer != b.Layer ? a.Layer.CompareTo(b.Layer)
        : a.Order != b.Order ? a.Order.CompareTo(b.Order)
        : a.Depth != b.Depth ? b.Depth.CompareTo(a.Depth)
        : a.Index.CompareTo(b.Index);

    public static List<IPainted> Overlays => overlays;

    /// <summary>Looks through the tree. Call before cameras paint, when something may have changed since the last time.</summary>
    public static void Look()
    {
        world.Clear();
        overlays.Clear();
        var roots = Scenes.All;
        for (var i = 0; i < roots.Count; i++) Look(roots[i]);
    }

    /// <summary>Paints what a camera sees: far first within one layer and order.</summary>
    /// <param name="view">The transform from coordinates relative to the camera to the picture's points.</param>
    public static void Paint(IPainter painter, in Space eye, in Matrix3x2 view, float near, float far, string[] hides)
    {
        var from = sorted.Count;  // a target's camera may run while another one paints
        for (var i = 0; i < world.Count; i++)
        {
            var painted = world[i];
            var place = painted.Place;
            var depth = place.Z - eye.Z;
            if (depth >= near && depth <= far && !hides.Contains(painted.Node.Layer))
                sorted.Add(new(SortLayers.Of(painted.SortLayer), painted.Order, depth, i, painted, place.FlatFrom(eye)));
        }

        var count = sorted.Count - from;
        System.Runtime.InteropServices.CollectionsMarshal.AsSpan(sorted)[from..].Sort(order);
        for (var i = from; i < from + count; i++) Painting.Paint(painter, sorted[i].Painted, sorted[i].At * view);
        sorted.RemoveRange(from, count);
    }

    /// <summary>Behind those of a higher layer or order, before all others.</summary>
    static void AddOverlay(IPainted painted)
    {
        var (layer, at) = (SortLayers.Of(painted.SortLayer), overlays.Count);
        for (; at > 0; at--)
        {
            var below = SortLayers.Of(overlays[at - 1].SortLayer);
            if (below < layer || below == layer && overlays[at - 1].Order <= painted.Order) break;
        }
        overlays.Insert(at, painted);
    }

    static void Look(Node node)
    {
        if (!node.Running) return;

        var before = world.Count;
        foreach (var component in node.Components)
        {
            if (component is not IPainted painted || !component.On) continue;

            if (painted.Whole) world.RemoveRange(before, world.Count - before);  // it paints its node's other components, too
            if (painted.Overlay) AddOverlay(painted);
            else world.Add(painted);
            if (painted.Whole) return;
        }
        foreach (var child in node.OwnChildren) Look(child);
    }
}
