/*
 * Stores an agenda entry as an object with one property, named after the entry's concrete class,
 * so that reading can look up which subclass to build.
 */
namespace Varnel.Ostrel.Server.World;

using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Serialization;

/// <summary>Writes an agenda entry under its type's name, and reads only types that are agenda entries.</summary>
sealed class AgendaEntryConverter : JsonConverter<AgendaEntry>
{
    static readonly ConcurrentDictionary<string, Type> types = new(
        typeof(AgendaEntry).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(AgendaEntry))).ToDictionary(type => type.Name));

    public override AgendaEntry Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        using var json = JsonDocument.ParseValue(ref reader);
        var entry = json.RootElement.EnumerateObject().Single();
        return (AgendaEntry)entry.Value.Deserialize(types[entry.Name], options)!;
    }

    public override void Write(Utf8JsonWriter writer, AgendaEntry value, JsonSerializerOptions options)
    {
        // Adds subclasses that the scan of this assembly misses, so this process can read them
        // back.
        types.TryAdd(value.GetType().Name, value.GetType());
        writer.WriteStartObject();
        writer.WritePropertyName(value.GetType().Name);
        // The runtime type brings in the subclass's own properties; this converter handles only
        // the declared base type, so it isn't entered again.
        JsonSerializer.Serialize(writer, value, value.GetType(), options);
        writer.WriteEndObject();
    }
}
