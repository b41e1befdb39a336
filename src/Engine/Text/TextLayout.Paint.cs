namespace Engine;

using SkiaSharp;

public partial class TextLayout
{
    /// <summary>Frames for which a text keeps its picture without being painted.</summary>
    const int PictureIdle = 60;

    /// <summary>Pictures of wider texts would take too much memory.</summary>
    const int WidestEnlarged = 500;

    static readonly SKPaint brush = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    static readonly TextPieces collector = new();
    static readonly HashSet<TextLayout> pictured = [];

    readonly float outline;
    readonly Color outlineColor;
    TextPiece[]? pieces;
    TextPicture? picture;
    long pictureUsed;
    Vector4 pose;

    internal float Outline => outline;

    /// <summary>How many texts are kept as pictures.</summary>
    internal static int Pictures => pictured.Count;

    /// <summary>
    /// Between two frames. The texts of a popup that shrinks away never stand still again, and the cache would keep thousands of pictures.
    /// </summary>
    internal static void Trim()
    {
        foreach (var layout in pictured)
            if (layout.pictureUsed < Gpu.Frames - PictureIdle) layout.DropPicture();
    }

    /// <summary>
    /// Paints the text below and right of the canvas's origin, y going down there. Parts with a colour of their own take only the alpha.
    /// Usually the text stands upright at the given scale; with any other transform it is painted sharply only once it stands still.
    /// </summary>
    /// <returns>False if it should be painted once more, even when nothing moves.</returns>
    internal bool Paint(SKCanvas canvas, in Color color, float scale = 1)
    {
        var to = canvas.TotalMatrix;
        var before = pose;
        pose = new(to.ScaleX, to.SkewX, to.SkewY, to.ScaleY);
        bool usual = Vector4.DistanceSquared(pose, new(scale, 0, 0, scale)) < 1e-10f;
        if (usual || pose == before)
        {
            DropPicture();
            // From whole pixels on, texts share their letters' pictures, and sliding ones need no new ones.
            if (usual) canvas.Translate((MathF.Round(to.TransX) - to.TransX) / scale, (MathF.Round(to.TransY) - to.TransY) / scale);
            PaintGlyphs(canvas, color);
            return true;
        }

        // In a room that the player has zoomed into, the usual pixels would show.
        bool isEnlarged = MathF.Abs(to.ScaleX * to.ScaleY - to.SkewX * to.SkewY) > 2 * scale * scale && Size.X * scale < WidestEnlarged;
        float sharp = isEnlarged ? 3 * scale : scale;
        var opaque = color.Fade(1);
        if (picture?.Color != opaque || picture.Scale != sharp)
        {
            picture?.Dispose();
            picture = TextPicture.Of(this, opaque, sharp);
            pictured.Add(this);
        }
        pictureUsed = Gpu.Frames;
        brush.ColorF = new(1, 1, 1, color.A);
        if (picture == null) PaintGlyphs(canvas, color);
        else picture.Paint(canvas, brush);
        return picture == null;
    }

    internal void PaintGlyphs(SKCanvas canvas, in Color color)
    {
        pieces ??= Collect();
        if (outline > 0)
        {
            foreach (ref readonly var piece in pieces.AsSpan())
                if (piece.Glyphs != null) Paint(canvas, piece, SKPaintStyle.Stroke, outline, outlineColor.Fade(outlineColor.A * color.A));
        }
        foreach (ref readonly var piece in pieces.AsSpan())
        {
            var own = piece.Color is { } fixedColor ? fixedColor.Fade(fixedColor.A * color.A) : color;
            if (piece.Icon != null)
            {
                brush.ColorF = new(1, 1, 1, color.A);
                canvas.DrawImage(piece.Icon, piece.Area, smooth, brush);
            }
            else if (outline > 0 || piece.Rounding == 0) Paint(canvas, piece, SKPaintStyle.Fill, 0, own);
            else Paint(canvas, piece, SKPaintStyle.StrokeAndFill, piece.Rounding, own);
        }
    }

    void DropPicture()
    {
        picture?.Dispose();
        picture = null;
        pictured.Remove(this);
    }

    TextPiece[] Collect()
    {
        foreach (ref readonly var line in lines.AsSpan())
        {
            float x = Left(line);
            for (int i = line.Start; i < line.End; i++)
            {
                ref readonly var cell = ref cells[i];
                var span = spans[cell.Span];
                if ((cell.Glyph != 0 || cell.Width > 0) && (cell.Rule & LineRule.Space) == 0)
                    collector.Add(cell, span with { Size = span.Size * scale }, new(x * scale, line.Baseline * scale));
                x += cell.Width;
            }
        }
        return collector.Finish();
    }

    static void Paint(SKCanvas canvas, in TextPiece piece, SKPaintStyle style, float width, in Color color)
    {
        brush.Style = style;
        brush.StrokeWidth = width;
        brush.ColorF = new(color.R, color.G, color.B, color.A);
        canvas.DrawText(piece.Glyphs, 0, 0, brush);
    }
}
