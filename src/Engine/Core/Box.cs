namespace Engine;

/// <summary>A node with a rectangle that is anchored to its parent's. Only anchors, pivot, Shift and Grow are stored.</summary>
public sealed class Box : Node
{
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), shift, grow;
    Vector2 size, anchor, laidOut, squeeze = Vector2.One;
    bool fillsScreen;

    public Box(string name, Node? parent = null) : base(name, parent) { }

    internal Box(string name, bool outside) : base(name, outside) { }

    [FromTemplate] public Vector2 AnchorMin { get => anchorMin; set => Resize(ref anchorMin, value); }
    [FromTemplate] public Vector2 AnchorMax { get => anchorMax; set => Resize(ref anchorMax, value); }
    [FromTemplate] public Vector2 Pivot { get => pivot; set => Resize(ref pivot, value); }

    /// <summary>How far the pivot lies from its place between the anchors.</summary>
    [FromTemplate]
    public Vector2 Shift
    {
        get => shift;
        set
        {
            if (shift == value) return;

            shift = value;
            Moved();
        }
    }

    /// <summary>How much larger the box is than the space between its anchors.</summary>
    [FromTemplate] public Vector2 Grow { get => grow; set => Resize(ref grow, value); }

    /// <summary>Stretches what is seen about the middle of the box, for a passing motion. Place, pivot and scale don't notice.</summary>
    public Vector2 Squeeze
    {
        get => squeeze;
        set
        {
            if (squeeze == value) return;

            squeeze = value;
            Moved();
        }
    }

    /// <summary>From the lower anchor to the bottom left corner.</summary>
    public Vector2 OffsetMin
    {
        get => shift - grow * pivot;
        set
        {
            var change = value - OffsetMin;
            Grow -= change;
            Shift += change * (Vector2.One - pivot);
        }
    }

    /// <summary>From the upper anchor to the top right corner.</summary>
    public Vector2 OffsetMax
    {
        get => shift + grow * (Vector2.One - pivot);
        set
        {
            var change = value - OffsetMax;
            Grow += change;
            Shift += change * pivot;
        }
    }

    /// <summary>The box in its own space, the pivot at 0.</summary>
    public Rect Rect
    {
        get
        {
            _ = World;
            return new(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary>The box with all that is active below it, in its own space.</summary>
    public Rect Bounds
    {
        get
        {
            var all = Rect;
            foreach (var child in OwnChildren) Cover(child, ref all);
            return all;
        }
    }

    /// <summary>Its middle, wherever its pivot lies.</summary>
    public Vector3 WorldCenter => ToWorld(new(Rect.Center, 0));

    /// <summary>A corner in the world, clockwise from the bottom left.</summary>
    public Vector3 Corner(int i)
    {
        var rect = Rect;
        return ToWorld(new(i is 0 or 1 ? rect.Left : rect.Right, i is 0 or 3 ? rect.Bottom : rect.Top, 0));
    }

    /// <summary>Whether a point of the world lies within the edges.</summary>
    public bool Covers(Vector2 point) => Rect.Contains(ToLocal(new(point, 0)).Flat());

    /// <summary>Overlay canvases are as large as the screen, whatever their anchors say.</summary>
    internal bool FillsScreen
    {
        get => fillsScreen;
        set
        {
            if (fillsScreen == value) return;

            fillsScreen = value;
            Moved();
        }
    }

    internal override (double X, double Y, double Z) Local
    {
        get
        {
            _ = World;
            return (anchor.X + (double)shift.X, anchor.Y + (double)shift.Y, Depth);
        }
        set
        {
            _ = World;
            var moved = new Vector2((float)(value.X - anchor.X), (float)(value.Y - anchor.Y));
            if (moved == shift && value.Z == Depth) return;

            shift = moved;
            Depth = value.Z;
            Moved();
        }
    }

    private protected override Space Arrange()
    {
        if (fillsScreen)
        {
            size = new(Screen.Width, Screen.Height);
            anchor = size * pivot - shift;
        }
        else
        {
            var above = (Parent as Box)?.Rect ?? default;
            size = above.Size * (anchorMax - anchorMin) + grow;
            anchor = above.Min + above.Size * (anchorMin + (anchorMax - anchorMin) * pivot);
        }
        var own = new Space(anchor.X + (double)shift.X, anchor.Y + (double)shift.Y, Depth, Scale, Rotation);
        if (squeeze == Vector2.One) return own;

        var aside = size * (new Vector2(0.5f) - pivot) * (Vector2.One - squeeze);
        return new(own, new Space(aside.X, aside.Y, 0, new(squeeze, 1), Quaternion.Identity));
    }

    void Cover(Node node, ref Rect all)
    {
        if (!node.Active) return;

        if (node is Box box)
            for (var i = 0; i < 4; i++)
            {
                var corner = ToLocal(box.Corner(i));
                var point = new Vector2(corner.X, corner.Y);
                all = Rect.Between(Vector2.Min(all.Min, point), Vector2.Max(all.Max, point));
            }
        foreach (var child in node.OwnChildren) Cover(child, ref all);
    }

    void Resize(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;

        field = value;
        Moved();
        if (Parent is Box { Arranges: true }) Layout.Mark(Parent);
    }

    /// <summary>Set while a running component arranges the children or fits the size.</summary>
    internal bool Arranges { get; set; }

    /// <summary>Waits in the layout's list.</summary>
    internal bool Marked { get; set; }

    /// <summary>Whether the size is another than when last asked.</summary>
    internal bool Resized()
    {
        if (Rect.Size == laidOut) return false;

        laidOut = size;
        return true;
    }

    private protected override void Rearranged()
    {
        if (Arranges) Layout.Mark(this);
    }
}
