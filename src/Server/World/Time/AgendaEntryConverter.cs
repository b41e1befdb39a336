/*
 * Stores an entry as an object with a single property, the stored name, whose value holds the
 * entry's own JSON. What can't be read becomes an UnknownEntry that Write puts back under its old
 * name, so its content survives being saved again.
 */
namespace Varnel.Ostrel.Server.World;

using System.Text.Json;
using System.Text.Json.Serialization;

/// <summary>Writes an agenda entry under its type's stored name, and reads only types that are agenda entries.</summary>
sealed class AgendaEntryConverter : JsonConverter<AgendaEntry>
{
    public override AgendaEntry Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        using var json = JsonDocument.ParseValue(ref reader);
        var entry = json.RootElement.EnumerateObject().Single();
        // Clone detaches the content from the JsonDocument, which is disposed on return.
        if (StoredTypes<AgendaEntry>.Find(entry.Name) is not { } known)
            return new UnknownEntry(entry.Name, entry.Value.Clone(), "No class has this stored name.");

        try
        {
            // A known name whose content no longer fits its class is kept as well, with the
            // reason.
            return (AgendaEntry)entry.Value.Deserialize(known, options)!;
        }
        catch (JsonException error)
        {
            return new UnknownEntry(entry.Name, entry.Value.Clone(), error.Message);
        }
    }

    public override void Write(Utf8JsonWriter writer, AgendaEntry value, JsonSerializerOptions options)
    {
        var unknown = value as UnknownEntry;
        writer.WriteStartObject();
        writer.WritePropertyName(unknown?.Name ?? StoredTypes<AgendaEntry>.NameOf(value.GetType()));
        // Passing the runtime type gets the subclass's own properties written.
        if (unknown is null) JsonSerializer.Serialize(writer, value, value.GetType(), options);
        else unknown.Content.WriteTo(writer);
        writer.WriteEndObject();
    }
}
