namespace Varnel.Ostrel.Master;

using System.Security.Cryptography;
using Google.Protobuf;
using Varnel.Ostrel.Proto.Master;

/// <summary>
/// How the tables are kept on disk. Most damage would still read as tables, with other names and prices, so a hash follows them
/// as one more field of the message.
/// </summary>
static class StoredTables
{
    const int HashFieldNumber = 15;

    static readonly byte[] hashFieldStart = [HashFieldNumber << 3 | (int)WireFormat.WireType.LengthDelimited, SHA256.HashSizeInBytes];

    public static void Write(Stream stream, MasterReply tables)
    {
        var bytes = tables.ToByteArray();
        stream.Write([.. bytes, .. hashFieldStart, .. SHA256.HashData(bytes)]);
    }

    public static MasterReply Read(Stream stream)
    {
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        var length = Math.Max(0, bytes.Length - hashFieldStart.Length - SHA256.HashSizeInBytes);
        if (!bytes.AsSpan(length).SequenceEqual([.. hashFieldStart, .. SHA256.HashData(bytes.AsSpan(0, length))]))
            throw new InvalidDataException("it is damaged or was written with another password");

        return MasterReply.Parser.ParseFrom(bytes, 0, length);
    }
}
