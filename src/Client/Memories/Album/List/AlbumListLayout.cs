namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;

/// <summary>The grid of photos. It can be pulled also while it is short.</summary>
public sealed class AlbumListLayout : LayoutGroupScrollRect
{
    const float Margin = 24, RewindSpeed = 30000, LongestRewind = 3;

    [FromTemplate] AlbumListLayoutItem itemTemplate = null!;
    [FromTemplate] Box reloadMark = null!;

    public IReadOnlyList<AlbumLayoutItemData> Source { get; private set; } = [];
    public Signal<string> PhotoSelected { get; } = new();
    public Signal<(string PhotoId, ReactionType Type)> ReactionSelected { get; } = new();
    public Observable<bool> ListReloadObservable => Scroll.Reload.Select(_ => true).Merge(Scroll.MoreLoad.Select(_ => false));
    public bool CanScroll { set => Scroll.Enabled = value; }

    Q7ScrollRect Scroll => (Q7ScrollRect)ScrollRect;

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
        var content = Scroll.Content;
        Tween.Kill(content);
        Scroll.Velocity = Vector2.Zero;
        if (scroll) _ = content.TweenShiftY(0, Math.Clamp(content.Shift.Y / RewindSpeed, 0, LongestRewind));
        else content.Shift = content.Shift with { Y = 0 };
    }

    /// <summary>The picture of a photo that is in view.</summary>
    public Node? CellOf(string photoId) =>
        LayoutGroup.Node.Below<AlbumListLayoutItem>().FirstOrDefault(cell => cell.PhotoId == photoId)?.Node.Find("photo");

    protected override void OnChangeEffectiveScroll(bool effective) { }
}
