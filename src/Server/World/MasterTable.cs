namespace Varnel.Ostrel.Server.World;

using System.Security.Cryptography;
using Google.Protobuf;

/// <summary>One master table as clients get it, with a checksum of the file that it comes from.</summary>
public sealed class MasterTable(string name, byte[] file, Func<ByteString> data)
{
    public string Name => name;
    public string Checksum { get; } = Convert.ToHexStringLower(SHA256.HashData(file)[..16]);
    public ByteString Data => data();
}
