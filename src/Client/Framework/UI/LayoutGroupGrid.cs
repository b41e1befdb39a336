/*
 * Fits the number of columns to the view, then places elements line by line. The base calls
 * OnInitialize before SetLocalPosition, which relies on the padding and view size set there.
 */
namespace Corvel.UI;

/// <summary>Lines of as many elements as the view has room for, in its middle.</summary>
public sealed class LayoutGroupGrid : LayoutGroup
{
    /// <summary>Between lines.</summary>
    [FromTemplate] float spacing2;

    Vector2 viewSize;

    /// <summary>The elements of a line.</summary>
    public int ColumnCount { get; private set; } = 1;

    protected override void OnInitialize(Vector2 viewSize, Vector2 elementSize)
    {
        this.viewSize = viewSize;
        var across = 1 - Axis;
        var size = elementSize[across];
        var edges = across == 0 ? Padding.Left + Padding.Right : Padding.Top + Padding.Bottom;
        // Example: a view and content 110 wide, elements of 30, spacing 5 and no padding give 3
        // columns. They take 100, so each edge becomes 10 / 2 - 1 = 4. A size of zero stays at one
        // column, as the loop would not end.
        ColumnCount = 1;
        while (size > 0 && edges + ColumnCount * (size + Spacing) + size <= viewSize[across]) ColumnCount++;

        var rest = Box.Rect.Size[across] - (ColumnCount * (size + Spacing) - Spacing);
        var edge = MathF.Floor(rest / 2) - 1;
        Padding = across == 0 ? Padding with { Left = edge, Right = edge } : Padding with { Top = edge, Bottom = edge };
    }

    /// <summary>
    /// Recomputes all places whatever from is.
    /// </summary>
    protected override void SetLocalPosition(Span<Rect> places, int from)
    {
        float x = Padding.Left, y = -Padding.Top;
        foreach (ref var place in places)
        {
            place = place with { X = x, Y = y };
            if (Axis == 1)
            {
                x += place.Width + Spacing;
                // Uses this element's width to test whether another one fits.
                if (x + place.Width + Padding.Right > viewSize.X)
                {
                    x = Padding.Left;
                    y = y - place.Height - spacing2;
                }
            }
            else
            {
                y -= place.Height + Spacing;
                // y is zero or less going down, so subtracting it adds the distance covered.
                if (place.Height - y + Padding.Bottom > viewSize.Y)
                {
                    x = x + place.Width + spacing2;
                    y = -Padding.Top;
                }
            }
        }
    }
}
