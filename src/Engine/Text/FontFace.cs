namespace Engine;

using System.Text;
using SkiaSharp;

/// <summary>A font with the glyphs of all characters asked for so far, those of other fonts included.</summary>
sealed class FontFace
{
    /// <summary>The font's own units, so that a full-width character is exactly as wide as its size.</summary>
    const int Measure = 1000;

    readonly SKFont font;
    readonly SKFontStyle style;
    readonly byte number;
    readonly Glyph?[]?[] pages = new Glyph?[]?[0x1100];

    public FontFace(SKTypeface typeface, SKFontStyle style, byte number)
    {
        this.style = style;
        this.number = number;
        font = new SKFont(typeface)
        {
            Subpixel = true,
            Hinting = SKFontHinting.Slight,
            Edging = SKFontEdging.Antialias,
            Embolden = style.Weight > typeface.FontWeight + 100,
        };
    }

    /// <summary>Valid only until the next call.</summary>
    public SKFont At(float size)
    {
        font.Size = size;
        return font;
    }

    public Glyph Find(Rune rune)
    {
        var page = pages[rune.Value >> 8] ??= new Glyph?[256];
        return page[rune.Value & 255] ??= Load(rune);
    }

    Glyph Load(Rune rune)
    {
        var rule = LineRules.Of(rune);
        if (rule == LineRule.Break) return new(0, number, rule, 0);
        if (rune.Value == '\t') return Find(new Rune(' '));

        ushort id = font.GetGlyph(rune.Value);
        if (id == 0)
        {
            // Joiners and variation marks steer the characters around them and have no picture.
            if (rule == LineRule.Mark) return new(0, number, rule, 0);
            if (Fonts.Fallback(rune, style) is { } other && other != this) return other.Find(rune);
        }
        return new(id, number, rule, MathF.Round(At(Measure).GetGlyphWidths([id])[0]) / Measure);
    }
}
