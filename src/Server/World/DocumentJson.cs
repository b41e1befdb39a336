/*
 * Turns documents into JSON text and back, and reads handwritten files with a copy of the same
 * options that forgives letter case, comments and trailing commas but rejects unknown properties.
 */
namespace Varnel.Ostrel.Server.World;

using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

/// <summary>How documents are written down.</summary>
static class DocumentJson
{
    /// <summary>
    /// Must stay above FileOptions, which copies it: static fields are initialized in the order of
    /// the text.
    /// </summary>
    static readonly JsonSerializerOptions Options = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new MessageConverter(), new AgendaEntryConverter(), new JsonStringEnumConverter() },
    };

    /// <summary>For files written by hand.</summary>
    static readonly JsonSerializerOptions FileOptions = new(Options)
    {
        PropertyNameCaseInsensitive = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectRequiredConstructorParameters = true,
    };

    public static string Write(object document) => JsonSerializer.Serialize(document, document.GetType(), Options);

    /// <summary>
    /// The type must come from the caller, since Write doesn't add it to the text.
    /// </summary>
    public static object Read(string json, Type type) => JsonSerializer.Deserialize(json, type, Options)!;

    public static T ReadFile<T>(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            return JsonSerializer.Deserialize<T>(file, FileOptions)!;
        }
        catch (JsonException error)
        {
            // Adds the path, which the parser doesn't know; errors in opening the file pass
            // through unchanged.
            throw new InvalidDataException($"{path}: {error.Message}", error);
        }
    }
}
