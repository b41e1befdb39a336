/*
 * Turns tags into changes of a TextSpan while a text is read from front to back. Read cuts out the
 * tag and passes it to Open or Close, which alter the caller's span. Open tags are remembered
 * together with the span before them, so the same instance must serve a whole text and be cleared
 * before another.
 */
namespace Engine;

using System.Globalization;

/// <summary>Reads the tags of a text, nested as they come.</summary>
sealed class Markup
{
    static readonly Dictionary<string, Color> names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["grey"] = new Rgba(128, 128, 128),
        ["red"] = new Rgba(201, 74, 59),
        ["orange"] = new Rgba(255, 128, 0),
        ["yellow"] = new Rgba(255, 235, 4),
        ["green"] = new Rgba(0, 255, 0),
        ["blue"] = new Rgba(0, 0, 255),
        ["purple"] = new Rgba(160, 32, 240),
    };

    static readonly Dictionary<string, Color>.AlternateLookup<ReadOnlySpan<char>> colors = names.GetAlternateLookup<ReadOnlySpan<char>>();

    enum Tag { None, Bold, Color, Size, LineHeight }

    readonly List<(Tag Tag, TextSpan Before)> open = [];

    public void Clear() => open.Clear();

    /// <summary>Applies the tag at the beginning of the text and returns its length; 0 when it is no tag of ours.</summary>
    public int Read(ReadOnlySpan<char> text, ref TextSpan span)
    {
        int end = text.IndexOf('>');
        // Covers a missing '>' (-1) and an empty "<>" (1), so tag[0] below exists. The caller has
        // to make sure that the text starts with '<'.
        if (end < 2) return 0;

        var tag = text[1..end];
        bool known = tag[0] == '/' ? Close(tag[1..], ref span) : Open(tag, ref span);
        return known ? end + 1 : 0;
    }

    bool Open(ReadOnlySpan<char> tag, ref TextSpan span)
    {
        int equals = tag.IndexOf('=');
        var name = equals < 0 ? tag : tag[..equals];
        var value = equals < 0 ? default : tag[(equals + 1)..].Trim('"');
        var kind = Find(name);
        // An unknown name or a bad value changes nothing and makes Read return 0. At size 30,
        // "size=66%" gives 19.8; a share counts from the present size, so nested shares multiply.
        if (Change(kind, value, span) is not { } changed) return false;

        open.Add((kind, span));
        span = changed;
        return true;
    }

    static TextSpan? Change(Tag kind, ReadOnlySpan<char> value, in TextSpan span) => kind switch
    {
        Tag.Bold when value.IsEmpty => span with { Bold = true },
        Tag.Color when TryColor(value, out var color) => span with { Color = color },
        Tag.Size when value.EndsWith('%') && Number(value[..^1], out float share) => span with { Size = span.Size * share / 100 },
        Tag.Size when Number(value, out float size) => span with { Size = size },
        Tag.LineHeight when Number(value, out float height) => span with { LineHeight = height },
        _ => null,
    };

    static bool TryColor(ReadOnlySpan<char> value, out Color color) =>
        Palette.TryFind(value, out color) || colors.TryGetValue(value, out color) || Color.TryParse(value, out color);

    /// <summary>Restores what the matching tag changed, even when tags overlap.</summary>
    bool Close(ReadOnlySpan<char> name, ref TextSpan span)
    {
        var kind = Find(name);
        if (kind == Tag.None) return false;

        int at = open.FindLastIndex(tag => tag.Tag == kind);
        // A closing tag without a partner is still consumed, but leaves the span as it is.
        if (at < 0) return true;

        var before = open[at].Before;
        open.RemoveAt(at);
        // Only the tag's own property goes back. In "<b><size=20></b></size>" the first closing
        // tag ends bold and keeps size 20; the second restores the size, though its saved span was
        // bold.
        span = kind switch
        {
            Tag.Bold => span with { Bold = before.Bold },
            Tag.Color => span with { Color = before.Color },
            Tag.Size => span with { Size = before.Size },
            _ => span with { LineHeight = before.LineHeight },
        };
        return true;
    }

    static Tag Find(ReadOnlySpan<char> name) => name switch
    {
        "b" => Tag.Bold,
        "color" => Tag.Color,
        "size" => Tag.Size,
        "line-height" => Tag.LineHeight,
        _ => Tag.None,
    };

    /// <summary>
    /// Zero, negative numbers, NaN and anything from 1000 up are refused, for percentages too.
    /// </summary>
    static bool Number(ReadOnlySpan<char> text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && number is > 0 and < 1000;
}
