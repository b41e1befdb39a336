/*
 * Holds two JSON setups and the ways through them. Documents are written and read with one, which
 * takes member names from StoredAttribute; the content's files are read with the other, which
 * refuses members that the type doesn't have. When a stored document can't be read,
 * ForgottenValues takes out the enumeration values that don't fit, and the rest is read once more.
 */
namespace Varnel.Ostrel.Server.World;

using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

/// <summary>How documents are serialized, and how the content's files are read.</summary>
static class DocumentJson
{
    internal static readonly JsonSerializerOptions Documents = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new MessageConverter(readable: false), new AgendaEntryConverter(), new JsonStringEnumConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { UseStoredNames } },
    };

    /// <summary>
    /// A misspelt member or a missing constructor argument without a default stops the reading,
    /// rather than passing unnoticed.
    /// </summary>
    static readonly JsonSerializerOptions files = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectRequiredConstructorParameters = true,
        Converters = { new MessageConverter(readable: true), new JsonStringEnumConverter() },
    };

    public static string Write(object document) => JsonSerializer.Serialize(document, document.GetType(), Documents);

    /// <param name="forgotten">Gets the values of enumerations that nobody knows any more. The document is read without them.</param>
    public static object Read(string json, Type type, Action<List<string>>? forgotten = null)
    {
        try
        {
            return JsonSerializer.Deserialize(json, type, Documents)!;
        }
        catch (JsonException)
        {
            var content = JsonNode.Parse(json);
            // If nothing was taken out, the trouble lies elsewhere, and the first exception goes
            // on to the caller.
            if (ForgottenValues.TakeOut(content, type) is not { Count: > 0 } values) throw;

            // Told before the second reading, so the values are reported even if that fails too.
            forgotten?.Invoke(values);
            return content.Deserialize(type, Documents)!;
        }
    }

    public static T Read<T>(JsonNode content) => content.Deserialize<T>(files)!;

    public static T ReadFile<T>(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllBytes(path), files)!;
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{path}: {error.Message}", error);
        }
    }

    static void UseStoredNames(JsonTypeInfo type)
    {
        // The names hold for writing and reading alike, and ForgottenValues looks members up by
        // them.
        foreach (var member in type.Properties)
            if (member.AttributeProvider is MemberInfo declared) member.Name = StoredAttribute.NameOf(declared);
    }
}
