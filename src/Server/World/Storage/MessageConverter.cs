namespace Varnel.Ostrel.Server.World;

using System.Text.Json;
using System.Text.Json.Serialization;
using Google.Protobuf;

/// <summary>
/// Lets wire messages be fields of documents and of the content's files. Files hold them in protobuf's own JSON;
/// documents hold their bytes, as reading JSON takes six times as long and needs descriptors that take 0.1 s to build.
/// </summary>
sealed class MessageConverter(bool readable) : JsonConverterFactory
{
    public override bool CanConvert(Type type) => typeof(IMessage).IsAssignableFrom(type);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance((readable ? typeof(Readable<>) : typeof(Bytes<>)).MakeGenericType(type))!;

    sealed class Readable<T> : JsonConverter<T> where T : IMessage<T>, new()
    {
        static readonly MessageParser<T> parser = new(() => new T());

        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            using var json = JsonDocument.ParseValue(ref reader);
            return parser.ParseJson(json.RootElement.GetRawText());
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WriteRawValue(JsonFormatter.Default.Format(value));
    }

    sealed class Bytes<T> : JsonConverter<T> where T : IMessage<T>, new()
    {
        static readonly MessageParser<T> parser = new(() => new T());

        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            parser.ParseFrom(reader.GetBytesFromBase64());

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WriteBase64StringValue(value.ToByteArray());
    }
}
