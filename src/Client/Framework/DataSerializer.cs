namespace Corvel;

using System.Runtime.Serialization;
using Corvel.Nrbf;

/// <summary>Turns values into bytes and back. What is read decides over no type: only what the caller asks for is made.</summary>
public sealed class DataSerializer
{
    public byte[] Serialize<T>(T obj)
    {
        ArgumentNullException.ThrowIfNull(obj);
        try
        {
            return MessageWriter.Write(obj);
        }
        catch (SerializationException error)
        {
            throw new SerializationException("Failed to serialize. Reason: " + error.Message, error);
        }
    }

    public T Deserialize<T>(byte[] bytes)
    {
        try
        {
            return (T)MessageReader.Read(bytes, typeof(T));
        }
        catch (Exception error) when (error is not InvalidCastException)
        {
            throw new SerializationException("Failed to deserialize. Reason: " + error.Message, error);
        }
    }

    public string SerializeToString<T>(T obj) => Convert.ToBase64String(Serialize(obj));

    public T DeserializeForString<T>(string str) => Deserialize<T>(Convert.FromBase64String(str));
}
