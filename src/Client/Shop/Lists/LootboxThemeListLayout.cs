/*
 * Lays out the theme rows and holds the Source that they read their themes and callbacks from.
 */
namespace Varnel.Ostrel.Shop;

public sealed class LootboxThemeListLayout : LayoutGroupScrollRect
{
    [FromTemplate] LootboxThemeListItem itemTemplate = null!;

    public ThemeListUpdateParam? Source { get; private set; }

    /// <summary>How far it is scrolled. A list that fits its view stays at 0.</summary>
    public float Position
    {
        get => ScrollRect.Content.Shift.Y;
        set
        {
            // Content 1000 high in a view of 600 can scroll to 400, so 500 becomes 400. Leftover
            // velocity would carry the list away from the new position.
            var farthest = Math.Max(0, ScrollRect.Content.Rect.Height - Box.Rect.Height);
            ScrollRect.Velocity = Vector2.Zero;
            ScrollRect.Content.Shift = ScrollRect.Content.Shift with { Y = Math.Clamp(value, 0, farthest) };
        }
    }

    /// <summary>Keeps its position.</summary>
    public void UpdateList(ThemeListUpdateParam source)
    {
        // Must be set before the update, as UpdateData takes its theme from it.
        Source = source;
        LayoutGroup.ForceUpdate(source.Infos.Count);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Initialize(0, itemTemplate, row => row.Initilize(this));
    }
}
