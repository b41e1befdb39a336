namespace Varnel.Ostrel.Dressup;

/// <summary>The outfit book: all of it, or one group under its name.</summary>
[Screen(SubLayerType.DressupCoord, LayerType.Back)]
public sealed class DressupCoordView : AbstractCoordCloset
{
    const double FadeTime = 0.15;

    [FromTemplate] Box groupNameRect = null!;
    [FromTemplate] Label groupNameTxt = null!;

    public bool IsShown { get; private set; } = true;

    /// <param name="groupName">Null for the whole book.</param>
    public void Show(IReadOnlyList<DisplayCoordItem> items, int direction, float scrollPositionY, string? groupName)
    {
        Fade(shows: true);
        groupNameRect.Active = groupName != null;
        groupNameTxt.Text = groupName ?? "";
        var topOffset = groupName == null ? 0 : groupNameRect.Rect.Height - 2 * groupNameRect.OffsetMax.Y;
        UpdateListWithTopOffset(items, direction, scrollPositionY, topOffset: topOffset);
        CurrentLayout!.NoCoordHint.Active = groupName == null;
    }

    public void Hide()
    {
        if (IsShown) Fade(shows: false).OnDone(Clear);
    }

    /// <summary>The closet's lists slide in and out behind it.</summary>
    Tween Fade(bool shows)
    {
        IsShown = Interactable = shows;
        if (shows) Node.Active = true;
        Tween.Kill(CanvasGroup!);
        return CanvasGroup!.TweenAlpha(shows ? 1 : 0, FadeTime);
    }

    void Clear()
    {
        UpdateListWithTopOffset([], direction: 0, scrollPositionY: 0);
        CurrentLayout!.NoItemIcon?.Active = false;
        Node.Active = false;
    }
}
