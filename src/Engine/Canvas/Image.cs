namespace Engine;

/// <summary>Shows a sprite in its box. Without one it is a plain rectangle.</summary>
public class Image : Drawable
{
    public Image() => Hits = true;

    [FromTemplate] public Sprite? Sprite { get; set; }
    [FromTemplate] public Fill Fill { get; set; }

    /// <summary>How much of a bar or circle shows, from 0 to 1.</summary>
    [FromTemplate] public float Amount { get; set; } = 1;

    /// <summary>Degrees by which the upper edge leans to the right.</summary>
    [FromTemplate] public float Slant { get; set; }

    /// <summary>Makes the box as large as the sprite.</summary>
    public void NativeSize()
    {
        if (Sprite is { } sprite && Node is Box box)
        {
            box.AnchorMax = box.AnchorMin;
            box.Grow = sprite.Area.Shrink(sprite.Margin).Size / sprite.Density;
        }
    }

    internal override Rect Reach
    {
        get
        {
            var box = Box.Rect;
            return Sprite is { } sprite ? Outside(box, sprite) : box;
        }
    }

    internal override void Paint(IPainter painter, in Matrix3x2 at, float alpha)
    {
        var box = Box.Rect;
        if (box.IsEmpty || Color.A * alpha <= 0) return;

        var place = at;
        if (Slant != 0)
        {
            var lean = MathF.Tan(Slant * MathF.PI / 180);
            place = new Matrix3x2(1, 0, lean, 1, -box.Bottom * lean, 0) * at;
        }

        var look = Look(alpha);
        if (Sprite is null) ImageMesh.Plain(painter, place, box, Fill, Amount, look);
        if (Sprite is not { Missing: false }) return;

        var sprite = Sprite.In(default);
        switch (Fill)
        {
            case Fill.Sliced: ImageMesh.Sliced(painter, place, box, sprite, look); break;
            case Fill.Tiled: ImageMesh.Tiled(painter, place, box, sprite, look); break;
            case Fill.Bar or Fill.Circle: ImageMesh.Part(painter, place, Outside(box, sprite), sprite, Fill, Amount, look); break;
            default:
                var (from, to) = sprite.Spread(Outside(box, sprite));
                painter.Sprite(place, sprite.Texture, from, to, look);
                break;
        }
    }

    /// <summary>The rectangle that the whole picture fills when its inner part fills the box: shadows lie outside.</summary>
    static Rect Outside(in Rect box, Sprite sprite)
    {
        var margin = sprite.Margin;
        if (margin == default) return box;

        var inner = sprite.Area.Shrink(margin);
        float x = box.Width / inner.Width, y = box.Height / inner.Height;
        return new(box.X - margin.Left * x, box.Y - margin.Bottom * y, sprite.Area.Width * x, sprite.Area.Height * y);
    }
}
