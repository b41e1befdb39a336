namespace Engine;

/// <summary>The base of rows, columns and grids: lays out the active children of its box.</summary>
public abstract class Arranger : Component, IContent
{
    readonly List<Box> arranged = [];
    Insets insets;

    private protected Arranger() { }

    [FromTemplate] public Insets Insets { get => insets; set => Set(ref insets, value); }

    /// <summary>Where the children stand when there is room left.</summary>
    [FromTemplate] public Align Align { get; set => Set(ref field, value); }

    internal abstract void Place(int axis);

    float IContent.Wanted(int axis) => Wanted(axis);

    private protected abstract float Wanted(int axis);

    private protected void Set<T>(ref T field, T value)
    {
        field = value;
        if (On) Layout.Mark(Node);
    }

    private protected float Edges(int axis) => axis == 0 ? insets.Left + insets.Right : insets.Top + insets.Bottom;

    /// <summary>How much of the free room lies before the content: 0, a half or 1.</summary>
    private protected float Lead(int axis) => (axis == 0 ? (int)Align % 3 : (int)Align / 3) / 2f;

    private protected List<Box> Arranged()
    {
        arranged.Clear();
        foreach (var child in Node.OwnChildren)
            if (child is Box { Active: true } box && box.Get<Hint>() is not { Ignore: true }) arranged.Add(box);
        return arranged;
    }

    /// <summary>Puts a child's edge at a distance from the left or the top of the box, whatever its anchors are.</summary>
    private protected void Put(Box child, int axis, float start, float length)
    {
        Rect box = Box.Rect;
        float span = box.Size[axis], first = child.AnchorMin[axis], last = child.AnchorMax[axis], pivot = child.Pivot[axis];
        var from = axis == 0 ? start : span - start - length;
        Vector2 grow = child.Grow, shift = child.Shift;
        grow[axis] = length - span * (last - first);
        shift[axis] = from + length * pivot - span * (first + (last - first) * pivot);
        child.Grow = grow;
        child.Shift = shift;
    }

    internal override void Switched(bool on) => Layout.Follow(Node);
}
