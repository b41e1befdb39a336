namespace Engine;

/// <summary>Lays out rows, columns, grids and fits. Changed boxes are marked dirty and laid out once a frame.</summary>
public static class Layout
{
    static readonly List<Box> marked = [], watched = [];
    static bool settling;

    /// <summary>Lays out a box and its descendants at once, inactive ones too.</summary>
    public static void Now(Box box)
    {
        if (box.Destroyed) return;

        var outer = settling;
        settling = true;
        try
        {
            for (var axis = 0; axis < 2; axis++) Settle(box, axis);
        }
        finally
        {
            settling = outer;
        }
    }

    internal static void Step()
    {
        foreach (var box in watched)
            if (box.Resized()) Mark(box);
        if (marked.Count == 0) return;

        foreach (var box in marked)
        {
            box.Marked = false;
            if (box.Running) Now(box);
        }
        marked.Clear();
        // A box that has just been laid out isn't laid out again because of its new size.
        foreach (var box in watched) box.Resized();
    }

    /// <summary>Marks the layout dirty: the preferred size or the position of something on this node has changed.</summary>
    internal static void Mark(Node? node)
    {
        if (settling || node == null) return;

        var top = node is Box { Arranges: true } own ? own : null;
        for (var above = node.Parent; above is Box { Arranges: true } box; above = above.Parent) top = box;
        if (top == null || top.Marked) return;

        top.Marked = true;
        marked.Add(top);
    }

    /// <summary>A component that arranges or fits came to a node or left it.</summary>
    internal static void Follow(Node node)
    {
        if (node is not Box box) return;

        var before = box.Arranges;
        box.Arranges = node.Components.Exists(static c => c is Arranger { On: true } or Fit { On: true });
        if (box.Arranges && !before) watched.Add(box);
        else if (before && !box.Arranges) watched.Remove(box);
        Mark(box);
    }

    /// <summary>The box's preferred size.</summary>
    internal static float Wanted(Box box, int axis)
    {
        var wanted = -1f;
        foreach (var component in box.Components)
            switch (component)
            {
                case Hint hint when hint.Wanted[axis] >= 0: return Math.Max(hint.Wanted[axis], hint.Least[axis]);
                case Hint hint:
                    // A box that stretches into the remaining space would otherwise never shrink again.
                    if (hint.Stretch[axis] > 0) return Math.Max(hint.Least[axis], Content(box, axis));

                    wanted = hint.Least[axis];
                    break;
                case Fit fit when axis == 0 ? fit.Wide : fit.High: return Math.Max(wanted, Content(box, axis));
            }
        return Math.Max(wanted, box.Rect.Size[axis]);
    }

    static float Content(Box box, int axis)
    {
        var size = 0f;
        foreach (var component in box.Components)
            if (component is IContent content) size = Math.Max(size, content.Wanted(axis));
        return size;
    }

    static void Settle(Box box, int axis)
    {
        if (box.Get<Fit>() is { Enabled: true } fit && (axis == 0 ? fit.Wide : fit.High)
            && box.Parent?.Get<Row>()?.Squeezes(box, axis) != true)
        {
            var grow = box.Grow;
            grow[axis] += Wanted(box, axis) - box.Rect.Size[axis];
            box.Grow = grow;
        }
        if (box.Get<Arranger>() is { Enabled: true } arranger) arranger.Place(axis);
        foreach (var child in box.OwnChildren)
            if (child is Box { Active: true } below) Settle(below, axis);
    }

    internal static void Clear()
    {
        marked.Clear();
        watched.Clear();
    }
}
