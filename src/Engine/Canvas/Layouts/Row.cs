/*
 * Lays out children along one axis and aligns or stretches them across the other; Along picks
 * which, so a column shares all of this code. Along the axis, wanted lengths are summed first,
 * then spare room is dealt out by Stretch, or missing room is taken from children that have a
 * Least. Place reads the box's current size, so the box must be sized on that axis before.
 */
namespace Engine;

/// <summary>
/// Places children side by side. They keep their sizes, except for what a <see cref="Hint"/> or <see cref="Stretch"/> gives them.
/// </summary>
public class Row : Arranger
{
    float spacing;
    bool stretch;

    [FromTemplate] public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Makes the children fill the box across.</summary>
    [FromTemplate] public bool Stretch { get => stretch; set => Set(ref stretch, value); }

    private protected virtual int Along => 0;

    /// <summary>A child with a least length yields when room is short, even one that fits its content.</summary>
    internal bool Squeezes(Box child, int axis) =>
        Enabled && axis == Along && child.Get<Hint>() is { Ignore: false } hint && hint.Least[axis] >= 0;

    private protected override float Wanted(int axis)
    {
        float sum = 0, most = 0;
        var boxes = Arranged();
        foreach (var box in boxes)
        {
            var length = Layout.Wanted(box, axis);
            sum += length;
            most = Math.Max(most, length);
        }
        // Along the row lengths and gaps add up; across it the longest child decides. Max keeps an
        // empty row from subtracting a gap.
        return Edges(axis) + (axis == Along ? sum + spacing * Math.Max(0, boxes.Count - 1) : most);
    }

    internal override void Place(int axis)
    {
        var boxes = Arranged();
        if (boxes.Count == 0) return;

        var room = Box.Rect.Size[axis] - Edges(axis);
        var start = axis == 0 ? Insets.Left : Insets.Top;
        if (axis != Along)
        {
            foreach (var box in boxes)
            {
                var length = stretch || box.Get<Hint>() is { } hint && hint.Stretch[axis] > 0 ? room : Layout.Wanted(box, axis);
                Put(box, axis, start + (room - length) * Lead(axis), length);
            }
            return;
        }

        Span<float> lengths = boxes.Count <= 64 ? stackalloc float[boxes.Count] : new float[boxes.Count];
        float free = room - spacing * (boxes.Count - 1), shares = 0, yielding = 0;
        for (var i = 0; i < boxes.Count; i++)
        {
            lengths[i] = Layout.Wanted(boxes[i], axis);
            free -= lengths[i];
            if (boxes[i].Get<Hint>() is not { } hint) continue;

            shares += Math.Max(0, hint.Stretch[axis]);
            if (hint.Least[axis] >= 0) yielding += Math.Max(0, lengths[i] - hint.Least[axis]);
        }
        if (free > 0 ? shares > 0 : yielding > 0)
        {
            // Each child gives up the same fraction of what it has above its least length: 30
            // missing with 60 to yield takes half from each. At 1 all stand at their least.
            var squeeze = Math.Min(1, -free / Math.Max(yielding, 1e-6f));
            for (var i = 0; i < boxes.Count; i++)
                if (boxes[i].Get<Hint>() is { } hint)
                    lengths[i] += free > 0 ? free * Math.Max(0, hint.Stretch[axis]) / shares
                        : hint.Least[axis] >= 0 ? -squeeze * Math.Max(0, lengths[i] - hint.Least[axis]) : 0;
            // What yielding couldn't cover stays negative: 80 missing with 60 to yield leaves -20,
            // and Lead then decides at which end the children stick out.
            free = free > 0 ? 0 : Math.Min(0, free + yielding);
        }

        start += free * Lead(axis);
        for (var i = 0; i < boxes.Count; i++)
        {
            Put(boxes[i], axis, start, lengths[i]);
            start += lengths[i] + spacing;
        }
    }
}
