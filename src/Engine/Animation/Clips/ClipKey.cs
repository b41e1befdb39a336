/*
 * Holds one keyframe and reads it from text; Parse relies on TryParse and turns its failure into
 * an exception.
 */
namespace Engine;

using System.Diagnostics.CodeAnalysis;
using System.Globalization;

/// <summary>A value at a moment, written as "0.6 40". Flags are 0 and 1, or words.</summary>
public readonly record struct ClipKey(double Time, double Value) : IParsable<ClipKey>
{
    public static ClipKey Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var key) ? key : throw new FormatException($"'{text}' is no key");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out ClipKey key)
    {
        key = default;
        // Exactly two parts are needed, though repeated spaces between them are fine. The provider
        // is ignored in favour of the invariant culture, so "0.6" reads the same on every machine.
        if (text?.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var at, var what]
            || !double.TryParse(at, CultureInfo.InvariantCulture, out var time)) return false;

        if (!double.TryParse(what, CultureInfo.InvariantCulture, out var value))
        {
            if (!bool.TryParse(what, out var flag)) return false;
            value = flag ? 1 : 0;
        }
        key = new(time, value);
        return true;
    }
}
