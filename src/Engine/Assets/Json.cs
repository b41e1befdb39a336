/*
 * Turns values into JSON text and back through one shared set of options, so both directions agree
 * on which members are stored and under which keys. The two modifiers rename keys while the
 * serializer builds its description of a type.
 */
namespace Engine;

using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

/// <summary>Reads and writes plain records: fields as declared, enumerations as numbers.</summary>
public static class Json
{
    internal static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        IgnoreReadOnlyFields = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { NameVectorsInLowerCase, UseStoredNames } },
    };

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, Options);

    /// <summary>Missing keys keep their defaults; text that can't be read gives null.</summary>
    public static T? Read<T>(string? text)
    {
        // For a value type the default is its zero value, not null: Read<int>("") gives 0.
        if (string.IsNullOrEmpty(text)) return default;

        try
        {
            return JsonSerializer.Deserialize<T>(text, Options);
        }
        catch (JsonException)
        {
            return default;
        }
    }

    static void NameVectorsInLowerCase(JsonTypeInfo type)
    {
        // The serializer passes each type it describes, so others leave here. A vector's X and Y
        // are stored as "x" and "y".
        if (type.Type.Namespace != "System.Numerics") return;

        foreach (var field in type.Properties) field.Name = field.Name.ToLowerInvariant();
    }

    static void UseStoredNames(JsonTypeInfo type)
    {
        // A field that carries the attribute is stored under the attribute's name, any other keeps
        // its key.
        foreach (var field in type.Properties)
            if (field.AttributeProvider?.GetCustomAttributes(typeof(JsonStringEnumMemberNameAttribute), inherit: false) is [var stored])
                field.Name = ((JsonStringEnumMemberNameAttribute)stored).Name;
    }
}
