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
        overlays.Sort(static (a, b) => SortLayers.Of(a.SortLayer) - SortLayers.Of(b.SortLayer) is not 0 and var layers ? layers : a.Order - b.Order);
    }

    /// <summary>Paints what a camera sees: far first within one layer and order.</summary>
    public static void Paint(IPainter painter, in Matrix3x2 view, double eye, float near, float far, string[] hides)
    {
        var from = sorted.Count;  // a target's camera may run while another one paints
        for (var i = 0; i < world.Count; i++)
        {
            var painted = world[i];
            var at = painted.Place(out var z);
            if (z - eye >= near && z - eye <= far && !hides.Contains(painted.Node.Layer))
                sorted.Add(new(SortLayers.Of(painted.SortLayer), painted.Order, z, i, painted, at));
        }

        var count = sorted.Count - from;
        System.Runtime.InteropServices.CollectionsMarshal.AsSpan(sorted)[from..].Sort(order);
        for (var i = from; i < from + count; i++) Painting.Paint(painter, sorted[i].Painted, sorted[i].At * view);
        sorted.RemoveRange(from, count);
    }

    static void Look(Node node)
    {
        if (!node.Running) return;

        var before = world.Count;
        foreach (var component in node.Components)
        {
            if (component is not IPainted painted || !component.On) continue;

            if (painted.Whole) world.RemoveRange(before, world.Count - before);  // it paints its node's other components, too
            (painted.Overlay ? overlays : world).Add(painted);
            if (painted.Whole) return;
        }
        foreach (var child in node.OwnChildren) Look(child);
    }
}
