namespace Varnel.Ostrel.Server.World;

using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

/// <summary>How documents are serialized, and how the content's files are read.</summary>
static class DocumentJson
{
    static readonly JsonSerializerOptions documents = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new MessageConverter(readable: false), new AgendaEntryConverter(), new JsonStringEnumConverter() },
    };

    static readonly JsonSerializerOptions files = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectRequiredConstructorParameters = true,
        Converters = { new MessageConverter(readable: true), new JsonStringEnumConverter() },
    };

    public static string Write(object document) => JsonSerializer.Serialize(document, document.GetType(), documents);

    public static object Read(string json, Type type) => JsonSerializer.Deserialize(json, type, documents)!;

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
}
