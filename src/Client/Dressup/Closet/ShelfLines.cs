/*
 * Clones shelf boxes from a template as they are needed and keeps them, so a smaller count only
 * hides the surplus.
 */
namespace Varnel.Ostrel.Dressup;

/// <summary>Shelves, one below the other from its top.</summary>
public sealed class ShelfLines : Component
{
    [FromTemplate] Box line = null!;

    readonly List<Box> lines = [];

    [FromTemplate] public float Pitch { get; private set; }

    public void Show(int count)
    {
        while (lines.Count < count)
        {
            var added = (Box)line.Clone(Node);
            // The count is read before Add: the first clone stays in place, the third moves by two
            // pitches.
            added.Shift -= new Vector2(0, lines.Count * Pitch);
            lines.Add(added);
        }
        for (var i = 0; i < lines.Count; i++) lines[i].Active = i < count;
    }
}
