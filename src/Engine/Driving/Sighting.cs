namespace Engine;

/// <summary>A node on the screen.</summary>
/// <param name="Area">What the screen's edges and the masks above leave of it.</param>
/// <param name="Whole">Nothing of it is cut off.</param>
/// <param name="InWorld">It is seen through the camera, not on a canvas over it.</param>
public readonly record struct Sighting(Node Node, Rect Area, bool Whole, bool InWorld)
{
    static readonly Vector2[] Spots = [new(0.5f, 0.5f), new(0.5f, 0.75f), new(0.5f, 0.25f), new(0.2f, 0.5f), new(0.8f, 0.5f)];

    /// <summary>Something visible, such as a popup's backdrop, lies above it and takes every touch.</summary>
    public bool IsCovered
    {
        get
        {
            if (TouchPoint() != null || Hits.At(Area.Center) is not { Color.A: > 0 } cover) return false;

            var node = Node;
            return Sight.Of(other => other == node || other == cover.Node)[0].Node != node;
        }
    }

    /// <summary>Where a finger reaches it, or null if something else takes every touch.</summary>
    public Vector2? TouchPoint()
    {
        foreach (var spot in Spots)
        {
            var point = Area.Min + Area.Size * spot;
            if (IsReachedBy(Hits.At(point)?.Node)) return point;
        }
        return null;
    }

    bool IsReachedBy(Node? hit)
    {
        if (hit == null) return InWorld;
        if (IsWithin(hit, Node) || IsWithin(Node, hit) && TakesHits(hit)) return true;
        if (InWorld) return hit.Above<Widget>() == null && hit.Above<Gesture>() != null;
        if (hit.Above<Widget>() is { } widget and not ScrollView && IsWithin(Node, widget.Node)) return true;

        // A caption may lie beside the button that covers it, but a curtain belongs to no screen below it.
        var fillsScreen = hit is Box { Rect: var size } && size.Width >= Screen.Width && size.Height >= Screen.Height;
        return hit.Parent == Node.Parent || !fillsScreen && hit.Parent == Node.Parent?.Parent;
    }

    /// <summary>False if a group between that ground and this lets all touches through.</summary>
    bool TakesHits(Node ground)
    {
        for (var node = Node; node != null && node != ground; node = node.Parent)
            if (node.Get<Group>() is { On: true, TakesHits: false }) return false;
        return true;
    }

    static bool IsWithin(Node? node, Node outer)
    {
        while (node != null && node != outer) node = node.Parent;
        return node != null;
    }
}
