namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;

/// <summary>
/// The grid of photos. It can be pulled also while it is short: past its top it asks for everything anew, past its end for the next page, while
/// it is still held and once a pull.
/// </summary>
public sealed class AlbumListLayout : LayoutGroupScrollRect
{
    const float Margin = 24, RewindSpeed = 30000, LongestRewind = 3, PullPastTop = 50, PullPastEnd = 16;

    /// <summary>More than two notches, so that a stray one at the top reloads nothing.</summary>
    const float WheelPastTop = 160;

    [FromTemplate] AlbumListLayoutItem itemTemplate = null!;
    [FromTemplate] Box reloadMark = null!;

    readonly HeldPull topPull = new(), endPull = new();
    bool isByWheel;

    public IReadOnlyList<AlbumLayoutItemData> Source { get; private set; } = [];
    public Signal<string> PhotoSelected { get; } = new();
    public Signal<(string PhotoId, ReactionType Type)> ReactionSelected { get; } = new();

    /// <summary>True asks for the list anew, false for its next page.</summary>
    public Signal<bool> ListReloadObservable { get; } = new();

    public bool CanScroll { set => ScrollRect.Enabled = value; }

    /// <summary>Keeps the list's ends clear of header and footer, and lays it out anew.</summary>
    public void SetPadding(float top, float bottom)
    {
        reloadMark.Shift = new(0, -top - reloadMark.Rect.Height);
        LayoutGroup.Padding = LayoutGroup.Padding with { Top = top + Margin, Bottom = bottom + Margin };
        Initialize(elementCount: 0, itemTemplate, cell => cell.Initialize(this));
    }

    public void UpdateList(IReadOnlyList<AlbumLayoutItemData> source)
    {
        Source = source;
        LayoutGroup.ForceUpdate(source.Count);
    }

    public void ResetPosition(bool scroll)
    {
        var content = ScrollRect.Content;
        Tween.Kill(content);
        ScrollRect.Velocity = Vector2.Zero;
        if (scroll) _ = content.TweenShiftY(0, Math.Clamp(content.Shift.Y / RewindSpeed, 0, LongestRewind));
        else content.Shift = content.Shift with { Y = 0 };
    }

    /// <summary>The button of a photo that is in view.</summary>
    public Node? CellOf(string photoId) =>
        LayoutGroup.Node.Below<AlbumListLayoutItem>().FirstOrDefault(cell => cell.PhotoId == photoId)?.Node.Find("bg");

    protected override void OnCreate()
    {
        base.OnCreate();
        ScrollRect.PullsByWheel = true;
    }

    protected override void OnUpdate()
    {
        var place = ScrollRect.Content.Shift.Y;
        reloadMark.Active = place < -1;
        reloadMark.Angles = new(0, 0, place / PullPastTop * 360);

        if (ScrollRect.Dragging || Touches.Now.Count > 0) isByWheel = Touches.Now.Count == 0;
        if (topPull.Counts(place < -(isByWheel ? WheelPastTop : PullPastTop))) ListReloadObservable.Raise(true);
        var end = Math.Abs(Box.Rect.Height - ScrollRect.Content.Rect.Height);
        if (endPull.Counts(place > end + PullPastEnd)) ListReloadObservable.Raise(false);
    }

    protected override void OnChangeEffectiveScroll(bool effective) { }
}
