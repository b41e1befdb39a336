namespace Engine;

using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

/// <summary>Reads and writes plain records: fields as declared, enumerations as numbers.</summary>
public static class Json
{
    static readonly JsonSerializerOptions options = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        IgnoreReadOnlyFields = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { NameVectorsInLowerCase } },
    };

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, options);

    /// <summary>Missing keys keep their defaults; text that can't be read gives null.</summary>
    public static T? Read<T>(string? text)
    {
        if (string.IsNullOrEmpty(text)) return default;

        try
        {
            return JsonSerializer.Deserialize<T>(text, options);
        }
        catch (JsonException)
        {
            return default;
        }
    }

    static void NameVectorsInLowerCase(JsonTypeInfo type)
    {
        if (type.Type.Namespace != "System.Numerics") return;

        foreach (var field in type.Properties) field.Name = field.Name.ToLowerInvariant();
    }
}
