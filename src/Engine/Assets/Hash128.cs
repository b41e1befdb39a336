/*
 * Wraps a 128-bit number as a hash and converts it to and from hexadecimal text, where Parse
 * relies on TryParse and throws if that fails.
 */
namespace Engine;

using System.Diagnostics.CodeAnalysis;
using System.Globalization;

/// <summary>A hash that identifies a bundle's content.</summary>
public readonly record struct Hash128(UInt128 Value) : IParsable<Hash128>
{
    /// <summary>
    /// Padded to 32 lower-case digits: 255 becomes 30 zeros and ff.
    /// </summary>
    public override string ToString() => Value.ToString("x32", CultureInfo.InvariantCulture);

    public static Hash128 Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var hash) ? hash : throw new FormatException($"'{text}' is no hash");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Hash128 hash)
    {
        // Takes bare digits, without 0x or spaces; fewer than 32 will do.
        var known = UInt128.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value);
        hash = new(value);
        return known;
    }
}
