namespace Varnel.Ostrel.Dressup;

/// <summary>The endless shelves behind a closet's grid. One screenful of them follows the rows and wraps round.</summary>
public sealed class DressupBackLayout : Component
{
    const double CatchUpTime = 0.1;

    [FromTemplate] ShelfLines lines = null!;
    [FromTemplate] Group contentCanvas = null!;

    Box? followed;

    /// <summary>How far the shelves still are from the rows of a new grid.</summary>
    float lag;

    /// <summary>After the lists have moved.</summary>
    public override int LateOrder => 30;

    public float GetLineHeight() => lines.Pitch;

    public void SetDisplay(bool enable, double duration)
    {
        Tween.Kill(contentCanvas);
        contentCanvas.TweenAlpha(enable ? 1 : 0, duration);
    }

    /// <summary>Glides to the rows of another list, and moves with them from then on.</summary>
    public void Follow(Box content)
    {
        followed = content;
        Tween.Kill(this);
        lag = MathF.IEEERemainder(lines.Box.Shift.Y - TopOf(content), lines.Pitch);
        Tween.Value(this, lag, 0f, CatchUpTime, value => lag = value);
    }

    protected override void OnStart() => lines.Show((int)(Box.Rect.Height / lines.Pitch) + 2);

    protected override void OnLate()
    {
        if (followed.Live() is not { } content) return;

        var top = TopOf(content) + lag;
        lines.Box.Shift = lines.Box.Shift with { Y = top - MathF.Floor(top / lines.Pitch) * lines.Pitch };
    }

    float TopOf(Box content) => Box.ToLocal(content.Corner(1)).Y - Box.Rect.Top;
}
