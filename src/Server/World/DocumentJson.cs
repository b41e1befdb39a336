namespace Varnel.Ostrel.Server.World;

using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

/// <summary>How documents are written down.</summary>
static class DocumentJson
{
    static readonly JsonSerializerOptions Options = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new MessageConverter(), new AgendaEntryConverter(), new JsonStringEnumConverter() },
    };

    public static string Write(object document) => JsonSerializer.Serialize(document, document.GetType(), Options);

    public static object Read(string json, Type type) => JsonSerializer.Deserialize(json, type, Options)!;
}
