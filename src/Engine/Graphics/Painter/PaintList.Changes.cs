/*
 * Finds what has to be repainted by comparing this list's batches with those of the list before
 * it. ChangesFrom takes the whole picture if the two can't be compared; otherwise Compare pairs
 * batches, MarkChanges looks for differing quads or triangles in a pair, and MarkAll takes the
 * batches left over. Old and new places are both marked, since what moves also uncovers what lay
 * behind it.
 */
namespace Engine;

using System.Runtime.InteropServices;

sealed partial class PaintList
{
    /// <summary>
    /// Handed out by ChangesFrom and reused, so a result holds only until the next call.
    /// </summary>
    readonly Damage changes = new();

    /// <summary>Where this picture differs from the one painted before it, in points; everywhere if there was none.</summary>
    public Damage ChangesFrom(PaintList? before)
    {
        changes.Clear();
        if (before is null || whole != before.whole || !Compare(before))
        {
            // Compare may have marked some parts before it gave up.
            changes.Clear();
            changes.Add(whole);
        }
        return changes;
    }

    /// <summary>
    /// Batches are compared in pairs from both ends. What has come or gone lies between them, such as a blinking eye.
    /// False if a clip has changed, which may show anywhere.
    /// </summary>
    bool Compare(PaintList before)
    {
        // Marked even if all batches turn out equal.
        Mark(before.blurred);
        int first = 0, end = count, endBefore = before.count;
        for (; first < end && first < endBefore && Pairs(before, first, first); first++) MarkChanges(before, first, first);
        // If A, B, C becomes A, X, B, C and X has another texture than B, the first loop stops
        // after A, this one pairs C and B, and only X is left.
        for (; first < end && first < endBefore && Pairs(before, end - 1, endBefore - 1); end--, endBefore--)
            MarkChanges(before, end - 1, endBefore - 1);
        return MarkAll(this, first, end) && MarkAll(before, first, endBefore);
    }

    bool Pairs(PaintList before, int index, int indexBefore)
    {
        ref readonly Batch now = ref batches[index], then = ref before.batches[indexBefore];
        // Clips must match exactly. With equal numbers of batches another texture still pairs, and
        // MarkChanges finds the difference; otherwise the texture helps to tell which batch is
        // new.
        return now.Kind is BatchKind.Clip or BatchKind.Unclip
            ? now == then
            : now.Kind == then.Kind && now.Count == then.Count && (count == before.count || now.Texture == then.Texture);
    }

    void MarkChanges(PaintList before, int index, int indexBefore)
    {
        ref readonly Batch now = ref batches[index], then = ref before.batches[indexBefore];
        // Where the points start in the arrays and the scale are evened out first, as neither
        // counts as a change here.
        var samePaint = now with { First = then.First, Scale = then.Scale } == then;
        if (now.Kind == BatchKind.Text && !samePaint)
        {
            Mark(now.Area);
            Mark(then.Area);
        }
        // One comparison of the whole range spares unchanged batches the loop.
        if (samePaint && Same(now.First, before, then.First, now.Count)) return;

        var step = now.Kind == BatchKind.Quads ? 4 : 3;
        for (var i = 0; i < now.Count; i += step)
        {
            // With another paint each shape counts as changed, even where its points are the same.
            if (samePaint && Same(now.First + i, before, then.First + i, step)) continue;
            Mark(Around(now.First + i, step));
            Mark(before.Around(then.First + i, step));
        }
    }

    bool MarkAll(PaintList list, int first, int end)
    {
        foreach (ref readonly var batch in list.batches.AsSpan(first..end))
        {
            // A clip without a partner affects batches beyond its own, so the caller repaints
            // everything.
            if (batch.Kind is BatchKind.Clip or BatchKind.Unclip) return false;
            Mark(batch.Kind == BatchKind.Text ? batch.Area : list.Around(batch.First, batch.Count));
        }
        return true;
    }

    /// <summary>
    /// What lies outside the picture is cut off, and Damage ignores an area that is empty.
    /// </summary>
    void Mark(in Rect area) => changes.Add(area.Intersect(whole));

    Rect Around(int first, int length)
    {
        var bounds = new Bounds();
        bounds.Add(places.AsSpan(first, length));
        return bounds.Rect;
    }

    /// <summary>
    /// Compares raw bytes, so 0 and -0 count as different, which at worst repaints a shape
    /// needlessly.
    /// </summary>
    bool Same(int first, PaintList other, int firstOther, int length)
    {
        return Equal(places, other.places) && Equal(tints, other.tints) && Equal(pixels, other.pixels);

        bool Equal<T>(T[] own, T[] others) where T : unmanaged =>
            MemoryMarshal.AsBytes(own.AsSpan(first, length)).SequenceEqual(MemoryMarshal.AsBytes(others.AsSpan(firstOther, length)));
    }
}
