/*
 * Feeds a scrolling grid of cells from a list that can be swapped at any time, and watches each
 * update for a pull past the end.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;

/// <summary>A grid of room sets. Held past its end for a moment, it asks for the list anew, once a pull.</summary>
public sealed class PotLayoutCoordLayout : LayoutGroupScrollRect
{
    const float PullRange = 16;

    [FromTemplate] AbstractPotLayoutCoordItem cellTemplate = null!;

    readonly HeldPull pull = new();
    IReadOnlyList<DisplayCoordItem> source = [];

    public Signal<Unit> OnReload { get; } = new();

    public void Setup(Action<string> onSelectItem)
    {
        ScrollRect.PullsByWheel = true;
        // The lookup reads the field at each call, so cells follow a later UpdateSource. An index
        // past the end gives null, which the cell answers with false.
        Initialize(0, cellTemplate, cell => cell.Initilize(index => source.ElementAtOrDefault(index), onSelectItem));
    }

    public void UpdateSource(IReadOnlyList<DisplayCoordItem> items)
    {
        source = items;
        LayoutGroup.ForceUpdate(items.Count);
    }

    protected override void OnChangeEffectiveScroll(bool effective) => SlideBackUnless(effective);

    protected override void OnUpdate()
    {
        // With content 900 high, a view of 600 and paddings of 10 each, 300 is hidden and the pull
        // counts beyond 336. Content shorter than the view gives a negative number and never
        // counts.
        var hidden = ScrollRect.Content.Rect.Height - Box.Rect.Height;
        var range = PullRange + LayoutGroup.Padding.Top + LayoutGroup.Padding.Bottom;
        if (pull.Counts(hidden >= 0 && ScrollRect.Content.Shift.Y > hidden + range)) OnReload.Raise(Unit.Default);
    }
}
