/*
 * Scrolls freely while dragged or wheeled, and otherwise glides to the page held in CurrentHIndex
 * and CurrentVIndex. UpdateIndex derives these from the position when a drag ends and during
 * wheeling; GetSnapPosition turns them back into the position that OnUpdate approaches frame by
 * frame. Setting an index from outside therefore scrolls to that page.
 */
namespace Varnel.Ostrel;

/// <summary>A scroll view that comes to rest on whole pages. Page 0 lies at the top, or at the right.</summary>
public sealed class SnapScrollRect : ScrollView
{
    const float SnapDistance = 0.009f;

    [FromTemplate] float smooth = 10;

    bool forcePositionUpdate;

    public int CurrentHIndex { get; set; }
    public int CurrentVIndex { get; set; }
    public int TotalHCount { get; set; } = 3;
    public int TotalVCount { get; set; } = 3;

    bool SnapsSideways => Horizontal && TotalHCount > 1;
    bool SnapsVertically => Vertical && TotalVCount > 1;

    /// <summary>Jumps to a page, and again in the next frame, when the content has its size.</summary>
    public void Setup(int verticalPages, int horizontalPages, int horizontalIndex, int verticalIndex)
    {
        TotalVCount = verticalPages;
        TotalHCount = horizontalPages;
        CurrentHIndex = horizontalIndex;
        CurrentVIndex = verticalIndex;
        Normalized = GetSnapPosition();
        forcePositionUpdate = true;
    }

    public override void OnDragEnd(Touch touch)
    {
        base.OnDragEnd(touch);
        UpdateIndex();
    }

    protected override void OnUpdate()
    {
        if (Dragging)
        {
            base.OnUpdate();
            if (Wheeling) UpdateIndex();
            return;
        }

        var target = GetSnapPosition();
        if (Vector2.DistanceSquared(Normalized, target) >= 1e-10f)
        {
            // The clamp keeps a long frame from overshooting: with smooth 10, a frame of 0.2
            // seconds gives 2, which is taken as 1.
            var next = Vector2.Lerp(Normalized, target, Math.Clamp(smooth * (float)Time.Delta, 0, 1));
            Normalized = forcePositionUpdate || Vector2.Distance(next, target) < SnapDistance ? target : next;
        }
        forcePositionUpdate = false;
    }

    /// <summary>
    /// Positions run against page numbers: of 3 pages, 1 is page 0, and 0.7 gives 0.3 * 2 = 0.6,
    /// rounded to page 1.
    /// </summary>
    static int PageAt(float position, int pages) => Math.Clamp((int)MathF.Round((1 - position) * (pages - 1)), 0, pages - 1);

    /// <summary>
    /// An axis with a single page keeps its position, which also avoids dividing by zero.
    /// </summary>
    Vector2 GetSnapPosition() => new(
        SnapsSideways ? 1 - CurrentHIndex / (TotalHCount - 1f) : Normalized.X,
        SnapsVertically ? 1 - CurrentVIndex / (TotalVCount - 1f) : Normalized.Y);

    void UpdateIndex()
    {
        if (SnapsSideways) CurrentHIndex = PageAt(Normalized.X, TotalHCount);
        if (SnapsVertically) CurrentVIndex = PageAt(Normalized.Y, TotalVCount);
    }
}
