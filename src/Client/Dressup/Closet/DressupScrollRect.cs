namespace Varnel.Ostrel.Dressup;

/// <summary>A strip that follows the finger sideways. Let go beyond half its width it leaves to that side, else it returns.</summary>
public sealed class DressupScrollRect : Widget
{
    const double SettleTime = 0.2;

    /// <summary>Raised at every step of a drag.</summary>
    public Signal<Unit> OnStartDragEvent { get; } = new();

    /// <summary>Raised when the strip has come to rest.</summary>
    public Signal<Unit> OnEndDragEvent { get; } = new();

    public override bool Drags(Vector2 way) => Interactable && Math.Abs(way.X) >= Math.Abs(way.Y);

    public override void OnDragStart(Touch touch) => Tween.Kill(Box);

    public override void OnDrag(Touch touch)
    {
        OnStartDragEvent.Raise(Unit.Default);
        Box.Shift += touch.Delta with { Y = 0 };
    }

    public override void OnDragEnd(Touch touch)
    {
        float x = Box.Shift.X, width = Box.Rect.Width;
        Box.TweenShiftX(Math.Abs(x) <= width / 2 ? 0 : Math.Sign(x) * width, SettleTime).OnDone(() => OnEndDragEvent.Raise(Unit.Default));
    }
}
