/*
 * Keeps colours as floats for blending and converts them to and from the byte-sized Rgba, which
 * parsing also goes through.
 */
namespace Engine;

using System.Globalization;

/// <summary>A colour with straight alpha, each part from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    /// <summary>
    /// Transparent black: default skips the constructor, so A is 0 and not 1.
    /// </summary>
    public static readonly Color None = default;
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);

    public Color Fade(float alpha) => this with { A = alpha };

    public static Color operator *(in Color a, in Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// t isn't clamped, so values outside 0 to 1 run past a or b.
    /// </summary>
    public static Color Mix(in Color a, in Color b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    /// <summary>Reads "#RRGGBB" and "#RRGGBBAA".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        if (text.Length is not (7 or 9) || text[0] != '#'
            || !uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits)) return false;

        // Adds full alpha: "#FF8000" becomes FF8000FF, the same layout as nine characters give.
        if (text.Length == 7) bits = bits << 8 | 0xFF;
        color = new Rgba((byte)(bits >> 24), (byte)(bits >> 16), (byte)(bits >> 8), (byte)bits);
        return true;
    }

    public static implicit operator Color(Rgba c) => new(c.R / 255f, c.G / 255f, c.B / 255f, c.A / 255f);

    public static explicit operator Rgba(in Color c) => new(Byte(c.R), Byte(c.G), Byte(c.B), Byte(c.A));

    /// <summary>
    /// Adding a half makes the cast round: 0.5 gives 128, and 1 gives 255.5, cut to 255.
    /// </summary>
    static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
