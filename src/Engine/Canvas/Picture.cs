namespace Engine;

/// <summary>Shows a texture, or what a camera paints into a target, in its box.</summary>
public class Picture : Drawable
{
    /// <summary>A <see cref="Texture"/> or a <see cref="RenderTarget"/>.</summary>
    [FromTemplate] public Thing? Source { get; set; }

    /// <summary>The part to show, in fractions from the bottom left.</summary>
    [FromTemplate] public Rect Part { get; set; } = new(0, 0, 1, 1);

    public void NativeSize()
    {
        if (Shown is { } texture && Node is Box box)
        {
            box.AnchorMax = box.AnchorMin;
            box.Grow = new Vector2(texture.Width, texture.Height) * Part.Size;
        }
    }

    Texture? Shown => Source.Live() switch
    {
        Texture texture => texture,
        RenderTarget target => target.Shown(),
        _ => null,
    };

    internal override void Paint(IPainter painter, in Matrix3x2 at, float alpha)
    {
        if (Color.A * alpha <= 0 || Shown is not { } texture) return;

        var size = new Vector2(texture.Width, texture.Height);
        Rect from = Rect.Between(Part.Min * size, Part.Max * size), to = Box.Rect;
        if (Source is RenderTarget target)
        {
            // A target changes as a whole. Without its empty margins only what lies behind its figures is painted again.
            var used = from.Intersect(target.Used);
            if (used.IsEmpty) return;

            var scale = to.Size / from.Size;
            to = Rect.Between(to.Min + (used.Min - from.Min) * scale, to.Min + (used.Max - from.Min) * scale);
            from = used;
        }
        painter.Whole(at, texture, new Rect(from.X, size.Y - from.Top, from.Width, from.Height), to, Look(alpha));
    }
}
