namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;

/// <summary>A grid of room sets. Held past its end for a moment, it asks for the list anew, once a pull.</summary>
public sealed class PotLayoutCoordLayout : LayoutGroupScrollRect
{
    const float PullRange = 16;
    const double HoldTime = 0.1;

    [FromTemplate] AbstractPotLayoutCoordItem cellTemplate = null!;

    IReadOnlyList<DisplayCoordItem> source = [];

    /// <summary>When the present pull will count; infinite once it has. Null without a pull.</summary>
    double? reloadTime;

    public Signal<Unit> OnReload { get; } = new();

    public void Setup(Action<string> onSelectItem)
    {
        ScrollRect.PullsByWheel = true;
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
        var hidden = ScrollRect.Content.Rect.Height - Box.Rect.Height;
        var range = PullRange + LayoutGroup.Padding.Top + LayoutGroup.Padding.Bottom;
        var pulled = hidden >= 0 && ScrollRect.Content.Shift.Y > hidden + range;
        reloadTime = pulled ? reloadTime ?? Time.Now + HoldTime : null;
        if (!(Time.Now >= reloadTime)) return;

        reloadTime = double.PositiveInfinity;
        OnReload.Raise(Unit.Default);
    }
}
