namespace Varnel.Ostrel.Server.World;

using System.Text.Json;
using System.Text.Json.Serialization;

/// <summary>Writes an agenda entry under its type's name, and reads only types that are agenda entries.</summary>
sealed class AgendaEntryConverter : JsonConverter<AgendaEntry>
{
    public override AgendaEntry Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        using var json = JsonDocument.ParseValue(ref reader);
        var entry = json.RootElement.EnumerateObject().Single();
        return (AgendaEntry)entry.Value.Deserialize(StoredTypes<AgendaEntry>.Named(entry.Name), options)!;
    }

    public override void Write(Utf8JsonWriter writer, AgendaEntry value, JsonSerializerOptions options)
    {
        writer.WriteStartObject();
        writer.WritePropertyName(StoredTypes<AgendaEntry>.NameOf(value.GetType()));
        JsonSerializer.Serialize(writer, value, value.GetType(), options);
        writer.WriteEndObject();
    }
}
