/*
 * Picks a reader by the wanted type and gives back a boxed value, or false if the text doesn't
 * fit. TryRead first checks the types it knows by name, then enumerations, then types that can
 * parse themselves, and last takes any other struct apart into constructor arguments, each of
 * which goes through TryRead again. The readers signal failure with null and don't throw for a
 * badly written number. Numbers are read in the invariant culture, so the decimal sign is a point
 * on every machine.
 */
namespace Engine;

using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

/// <summary>Parses the attribute texts of XML assets into numbers, vectors, colours and the like.</summary>
static class TemplateValues
{
    /// <summary>
    /// Types without a parser are kept as null, so the search by reflection isn't repeated for them
    /// either.
    /// </summary>
    static readonly ConcurrentDictionary<Type, MethodInfo?> parsers = [];

    /// <param name="old">The present value: numbers that are left out at the end keep it.</param>
    public static bool TryRead(Type type, string text, object? old, out object? value)
    {
        // A nullable type is read as the type inside it, so an empty text doesn't mean null but
        // has to suit that type.
        type = Nullable.GetUnderlyingType(type) ?? type;
        value = null;
        if (type == typeof(string)) value = text;
        else if (type == typeof(bool)) value = bool.TryParse(text, out var flag) ? flag : null;
        else if (type == typeof(Color)) value = ReadColor(text);
        else if (type == typeof(Rgba)) value = ReadColor(text) is { } color ? (Rgba)color : null;
        else if (type == typeof(Vector2)) value = Numbers(text, 2) is [var x, var y] ? new Vector2(x, y) : null;
        else if (type == typeof(Vector3)) value = ReadVector3(text, old as Vector3?);
        else if (type == typeof(Vector4)) value = Numbers(text, 4) is [var a, var b, var c, var d] ? new Vector4(a, b, c, d) : null;
        else if (type == typeof(Rect)) value = ReadRect(text);
        else if (type == typeof(Insets)) value = ReadInsets(text);
        else if (type.IsEnum) value = ReadEnum(type, text);
        else if (parsers.GetOrAdd(type, Parser) is { } parse)
        {
            // Invoke writes the out argument back into the last place of this array.
            object?[] arguments = [text, CultureInfo.InvariantCulture, null];
            if ((bool)parse.Invoke(null, arguments)!) value = arguments[2];
        }
        else if (type.IsValueType) value = Construct(type, text);
        // Null means unreadable. A false or 0 is boxed by now and counts as read.
        return value is not null;
    }

    /// <summary>
    /// The palette goes first, so a name set there wins over what Color would make of the same
    /// text.
    /// </summary>
    static Color? ReadColor(string text) => Palette.TryFind(text, out var color) || Color.TryParse(text, out color) ? color : null;

    /// <summary>
    /// Two numbers keep the old Z, or take 0 without one: "3 4" over (1, 2, 9) gives (3, 4, 9).
    /// </summary>
    static Vector3? ReadVector3(string text, Vector3? old) => Numbers(text, 2, 3) switch
    {
        [var x, var y] => new Vector3(x, y, old?.Z ?? 0),
        [var x, var y, var z] => new Vector3(x, y, z),
        _ => null,
    };

    static Rect? ReadRect(string text) =>
        Numbers(text, 4) is [var left, var bottom, var width, var height] ? new Rect(left, bottom, width, height) : null;

    /// <summary>
    /// One number counts for all four sides; two or three are refused.
    /// </summary>
    static Insets? ReadInsets(string text) => Numbers(text, 1, 4) switch
    {
        [var all] => new Insets(all),
        [var left, var top, var right, var bottom] => new Insets(left, top, right, bottom),
        _ => null,
    };

    /// <summary>
    /// Dashes are dropped, so "top-right" matches TopRight. Enum.TryParse would also take a number
    /// such as "2", which the digit test turns down. An empty text has failed before its first
    /// character is looked at.
    /// </summary>
    static object? ReadEnum(Type type, string text) =>
        Enum.TryParse(type, text.Replace("-", ""), ignoreCase: true, out var member) && !char.IsAsciiDigit(text.Trim()[0]) ? member : null;

    /// <summary>A struct is written as its constructor's arguments: "white, #E3DACF, #C8BDB0". Optional ones may be left out.</summary>
    static object? Construct(Type type, string text)
    {
        var parts = text.Split(',', StringSplitOptions.TrimEntries);
        // The constructor with the most parameters sets the order of the parts. Without one, or
        // with more parts than it takes, the text is refused.
        if (type.GetConstructors().MaxBy(one => one.GetParameters().Length) is not { } constructor) return null;
        if (constructor.GetParameters() is not { Length: > 0 } wanted || parts.Length > wanted.Length) return null;

        var values = new object?[wanted.Length];
        for (var i = 0; i < wanted.Length; i++)
        {
            if (i >= parts.Length)
            {
                // Parts can be left out only at the end, and only where the constructor has
                // defaults for them.
                if (!wanted[i].HasDefaultValue) return null;
                values[i] = wanted[i].DefaultValue;
            }
            else if (!TryRead(wanted[i].ParameterType, parts[i], null, out values[i])) return null;
        }
        return constructor.Invoke(values);
    }

    /// <summary>
    /// An empty array stands for failure, be it a word that is no number or a count that isn't
    /// allowed: "1 2 3" gives one where 1 or 4 are wanted. The callers' patterns then match nothing
    /// and yield null.
    /// </summary>
    static float[] Numbers(string text, params ReadOnlySpan<int> counts)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[words.Length];
        for (var i = 0; i < words.Length; i++)
        {
            if (!float.TryParse(words[i], CultureInfo.InvariantCulture, out numbers[i])) return [];
        }
        return counts.Contains(numbers.Length) ? numbers : [];
    }

    /// <summary>The type's <see cref="IParsable{T}"/> method, which numbers and some of our own values have.</summary>
    static MethodInfo? Parser(Type type) =>
        type.GetInterfaces().Any(face => face.IsGenericType && face.GetGenericTypeDefinition() == typeof(IParsable<>))
            ? type.GetMethod(
                "TryParse", BindingFlags.Public | BindingFlags.Static, [typeof(string), typeof(IFormatProvider), type.MakeByRefType()])
            : null;
}
