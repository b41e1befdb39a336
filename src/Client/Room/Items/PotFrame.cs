namespace Varnel.Ostrel.Room;

/// <summary>A frame is the item that stays on the screen's edges: a top, a bottom, and a centre that is stretched between them.</summary>
static class PotFrame
{
    /// <summary>Stretching widens the centre's soft edges, so its ends reach behind top and bottom.</summary>
    const float Overlap = 1.03f;

    /// <param name="halfHeight">Of the view, in room units.</param>
    public static void Arrange(Node frame, float halfHeight, float topMargin)
    {
        var top = Place(frame.Find("Top"), halfHeight - topMargin);
        var bottom = Place(frame.Find("Bottom"), -halfHeight);
        if (frame.Find("Center") is not Box center) return;

        var gap = 2 * halfHeight - top - bottom;
        center.Active = gap > 0;
        center.Scale = new(1, gap / center.Rect.Height * Overlap, 1);
        center.Position = new(0, gap / 2 + bottom - halfHeight, 0.01f);
    }

    public static void Fade(Node frame, bool show, float duration)
    {
        var alpha = show ? 1 : 0;
        foreach (var part in frame.Below<Drawable>(sleeping: true))
        {
            Tween.Kill(part);
            if (duration > 0 && frame.Running)
            {
                part.Enabled |= show;
                part.TweenAlpha(alpha, duration).OnDone(() => part.Enabled = show);
            }
            else
            {
                part.Color = part.Color.Fade(alpha);
                part.Enabled = show;
            }
        }
    }

    /// <summary>Gives the part's height.</summary>
    static float Place(Node? part, float y)
    {
        part?.Position = part.Position with { Y = y };
        return (part as Box)?.Rect.Height ?? 0;
    }
}
