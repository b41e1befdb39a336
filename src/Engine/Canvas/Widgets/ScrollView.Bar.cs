namespace Engine;

public partial class ScrollView
{
    const float BarWidth = 8, BarInset = 4, BarEnds = 12, ShortestBar = 64;

    /// <summary>How far beside the bar a finger still takes it.</summary>
    const float BarReach = 12;

    /// <summary>Content that is longer than its view by less needs no bar.</summary>
    const float LeastOverflow = 40;

    bool holdsBar;

    /// <summary>From the engine's settings; without it no bars are shown.</summary>
    internal static Sprite? BarSprite { get; set; }

    /// <summary>A vertical view with more content than fits shows a bar at its right edge, which can be dragged.</summary>
    [FromTemplate] public bool ShowsBar { get; set; } = true;

    /// <summary>Over the content; <paramref name="toCanvas"/> leads there from the world.</summary>
    internal void PaintBar(IPainter painter, in Matrix3x2 toCanvas, float alpha)
    {
        if (Bar() is not { Area.IsEmpty: false } bar) return;

        ImageMesh.Sliced(painter, View.World.Flat * toCanvas, bar.Area, BarSprite!, new(Color.White.Fade(alpha)));
    }

    bool IsOnBar(Vector2 point) =>
        Bar().Area is { IsEmpty: false } area && area.Shrink(new Insets(-BarReach)).Contains(View.ToLocal(new(point, 0)).Flat());

    void DragBar(float way)
    {
        Content.Shift -= new Vector2(0, way * Bar().Pace);
        Content.Shift += Excess();
    }

    /// <summary>In the view's space; empty without a bar. The pace is how far the content moves for each unit of the bar.</summary>
    (Rect Area, float Pace) Bar()
    {
        if (!ShowsBar || !Vertical || Horizontal || Content.Live() is null || BarSprite is not { Missing: false }) return default;

        var (view, content) = Areas();
        float overflow = content.Height - view.Height, track = view.Height - 2 * BarEnds;
        if (overflow < LeastOverflow || track < 2 * ShortestBar) return default;

        var length = Math.Max(ShortestBar, track * view.Height / content.Height);
        var below = Math.Clamp((view.Bottom - content.Bottom) / overflow, 0, 1) * (track - length);
        return (new(view.Right - BarInset - BarWidth, view.Bottom + BarEnds + below, BarWidth, length), overflow / (track - length));
    }
}
