/*
 * Shows one button for each source that has a callback and hides the others. Buttons and callbacks
 * are matched by position, so the template's order must follow that of Setup.
 */
namespace Varnel.Ostrel.Presents;

/// <summary>One group of item sources.</summary>
public sealed class PresentSelectLayerContents : Component
{
    [FromTemplate] Node titleArea = null!;

    /// <summary>In the order of the callbacks.</summary>
    [FromTemplate] Q7Button[] entries = [];

    Action?[] callbacks = [];

    public void Setup(
        bool hasTitle, Action? myInventory = null, Action? myDoubleItem = null, Action? myWish = null,
        Action? friendWish = null, Action? friendDoubleItem = null, Action? friendBadge = null)
    {
        titleArea.Active = hasTitle;
        callbacks = [myInventory, myDoubleItem, myWish, friendWish, friendDoubleItem, friendBadge];
        foreach (var (entry, callback) in entries.Zip(callbacks)) entry.Node.Active = callback != null;

        var last = entries.LastOrDefault(entry => entry.Node.Active);
        // The last visible entry has no line below it: with only the first and third shown, the
        // third goes without.
        foreach (var entry in entries) entry.Node.Find("common_line_dot")!.Active = entry != last;
    }

    protected override void OnCreate()
    {
        // Looks the callback up at the tap, so Setup can replace callbacks without new
        // subscriptions.
        foreach (var (index, entry) in entries.Index()) entry.Clicked.Subscribe(_ => callbacks[index]?.Invoke()).AddTo(this);
    }
}
