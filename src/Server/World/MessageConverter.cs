/*
 * Lets System.Text.Json handle protobuf messages: the factory accepts each message type and builds
 * a converter closed over it, which leaves the text itself to protobuf's parser and formatter.
 */
namespace Varnel.Ostrel.Server.World;

using System.Text.Json;
using System.Text.Json.Serialization;
using Google.Protobuf;
using Google.Protobuf.Reflection;

/// <summary>Lets wire messages be fields of documents and of the content's files, in protobuf's own JSON.</summary>
sealed class MessageConverter : JsonConverterFactory
{
    public override bool CanConvert(Type type) => typeof(IMessage).IsAssignableFrom(type);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Of<>).MakeGenericType(type))!;

    sealed class Of<T> : JsonConverter<T> where T : IMessage, new()
    {
        static readonly MessageDescriptor Descriptor = new T().Descriptor;

        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            // ParseValue takes exactly one whole value and leaves the reader on its last token, as
            // a converter must.
            using var json = JsonDocument.ParseValue(ref reader);
            return (T)JsonParser.Default.Parse(json.RootElement.GetRawText(), Descriptor);
        }

        /// <summary>
        /// The default formatter leaves out plain fields that hold their default values.
        /// </summary>
        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WriteRawValue(JsonFormatter.Default.Format(value));
    }
}
