namespace Varnel.Ostrel;

/// <summary>Small motions that many screens share.</summary>
public static class Motions
{
    /// <summary>The mark of a chosen tab slides to it, or is there at once if that takes no time. Both hang at the same anchor.</summary>
    public static void SlideTo(this Box marker, Box tab, double seconds)
    {
        Tween.Kill(marker);
        if (seconds == 0) marker.Shift = marker.Shift with { X = tab.Shift.X };
        else marker.TweenShiftX(tab.Shift.X, seconds).Ease(Ease.OutQuart);
    }

    /// <summary>A row that has more tabs than room scrolls until the chosen one is in view, with a part of its neighbour.</summary>
    public static void ScrollIntoView(this Box tab, double seconds)
    {
        if (tab.Above<ScrollView>() is not { Horizontal: true } view) return;

        var row = view.Content;
        float room = view.Box.Rect.Width, peek = tab.Rect.Width * 0.6f;
        var left = Math.Max(Math.Min(-row.OffsetMin.X, tab.OffsetMin.X - peek), tab.OffsetMax.X + peek - room);
        var shift = -Math.Clamp(left, 0, Math.Max(0, row.Rect.Width - room));
        view.Velocity = default;
        Tween.Kill(row);
        if (seconds == 0) row.Shift = row.Shift with { X = shift };
        else row.TweenShiftX(shift, seconds).Ease(Ease.OutQuart);
    }

    /// <summary>Fades, slowly at first: what follows has mostly covered it before the page below would show through.</summary>
    public static Tween GiveWay(this Group picture) => picture.TweenAlpha(0, 0.35).Ease(Ease.InCubic);

    /// <summary>Swells and shrinks back, since it has changed.</summary>
    /// <param name="seconds">For each way.</param>
    public static void Pulse(this Node node, float scale, double seconds, Ease ease = Ease.OutQuad)
    {
        Tween.Kill(node);
        new Sequence(node)
            .Then(node.TweenScale(new(scale), seconds).Ease(ease))
            .Then(node.TweenScale(Vector3.One, seconds).Ease(ease));
    }
}
