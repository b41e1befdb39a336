/*
 * Sorts a layout's cells into pieces that can each be painted with one call. The caller adds the
 * cells one by one and then calls Finish, which hands over the pieces and empties the lists for
 * the next layout. Glyphs wait in two parallel lists while face and span stay the same; a change
 * flushes them as a run into the builder for their colour and rounding.
 */
namespace Engine;

using System.Runtime.InteropServices;
using SkiaSharp;

/// <summary>Gathers the glyphs of a layout into as few pieces as its colours allow.</summary>
sealed class TextPieces
{
    readonly List<(Color? Color, float Rounding, SKTextBlobBuilder Builder)> inks = [];
    readonly List<TextPiece> icons = [];
    readonly List<ushort> glyphs = [];
    readonly List<SKPoint> places = [];
    (byte Face, TextSpan Span) font;

    public void Add(in TextCell cell, in TextSpan span, SKPoint place)
    {
        if (cell.Face == TextCell.Icon)
        {
            // An icon number past the end of the list adds no piece; the caller still advances by
            // the cell's width, so a gap stays.
            if (TextIcons.Picture(cell.Glyph) is { } picture) icons.Add(Icon(picture, place, span.Size));
            return;
        }
        if (font != (cell.Face, span))
        {
            // Must come before the font changes, since the waiting glyphs are written with the old
            // one.
            Flush();
            font = (cell.Face, span);
        }
        glyphs.Add(cell.Glyph);
        places.Add(place);
    }

    public TextPiece[] Finish()
    {
        Flush();
        foreach (var (color, rounding, builder) in inks)
        {
            // Glyphs follow the icons in the array, so they are painted over them.
            icons.Add(new(builder.Build(), color, rounding));
            builder.Dispose();
        }
        var pieces = icons.ToArray();
        inks.Clear();
        icons.Clear();
        return pieces;
    }

    void Flush()
    {
        if (glyphs.Count == 0) return;

        Ink(font.Span).AddPositionedRun(
            CollectionsMarshal.AsSpan(glyphs), Fonts.Face(font.Face).At(font.Span.Size), CollectionsMarshal.AsSpan(places));
        glyphs.Clear();
        places.Clear();
    }

    /// <summary>
    /// Sizes 16 and 18 of one colour both have rounding 0, so their runs share a builder and become
    /// one piece.
    /// </summary>
    SKTextBlobBuilder Ink(in TextSpan span)
    {
        float rounding = Rounding(span);
        foreach (var ink in inks)
            if (ink.Color == span.Color && ink.Rounding == rounding) return ink.Builder;

        var builder = new SKTextBlobBuilder();
        inks.Add((span.Color, rounding, builder));
        return builder;
    }

    /// <summary>A thin line in the text's own colour rounds the letters; small ones would only blur.</summary>
    static float Rounding(in TextSpan span)
    {
        if (span.Size < 20) return 0;

        float width = span.Size * (span.Bold ? 0.028f : 0.018f);
        // Regular text of size 20 gets 0.36 / 2 = 0.18, and of size 24 the full 0.432.
        return span.Size < 24 ? width / 2 : width;
    }

    /// <summary>One character wide, in the middle of the letters' height.</summary>
    static TextPiece Icon(SKImage picture, SKPoint place, float size)
    {
        // The longer side fills the size: 64 by 32 pixels at size 16 become 16 by 8.
        float share = size / Math.Max(picture.Width, picture.Height);
        var area = SKRect.Create(picture.Width * share, picture.Height * share);
        // The place lies on the baseline, so going up by the baseline's share reaches the line's
        // middle.
        area.Offset(place.X + (size - area.Width) / 2, place.Y - size * TextComposer.BaselineShare - area.Height / 2);
        return new(null, null, 0, picture, area);
    }
}
