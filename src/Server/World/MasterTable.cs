namespace Varnel.Ostrel.Server.World;

using System.Security.Cryptography;
using Google.Protobuf;

/// <summary>One master table as clients get it, named like its message.</summary>
public sealed class MasterTable(string name, ByteString data)
{
    public string Name => name;
    public ByteString Data => data;
    public string Checksum { get; } = Convert.ToHexStringLower(SHA256.HashData(data.Span)[..16]);

    public static MasterTable Read(string path) =>
        new(Path.GetFileNameWithoutExtension(path), UnsafeByteOperations.UnsafeWrap(File.ReadAllBytes(path)));
}
