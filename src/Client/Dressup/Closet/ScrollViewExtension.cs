namespace Varnel.Ostrel.Dressup;

public static class ScrollViewExtension
{
    /// <summary>Moves a list this far down from its top, but not past either end.</summary>
    public static void ScrollTo(this ScrollView list, float y)
    {
        var room = Math.Max(0, list.Content.Rect.Height - list.Box.Rect.Height);
        list.Content.Shift = list.Content.Shift with { Y = Math.Clamp(y, 0, room) };
    }
}
