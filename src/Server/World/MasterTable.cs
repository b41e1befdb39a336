namespace Varnel.Ostrel.Server.World;

using System.Security.Cryptography;
using Google.Protobuf;

/// <summary>One master table as the client gets it.</summary>
public sealed record MasterTable(string Name, ByteString Data)
{
    public string Checksum { get; } = Convert.ToHexStringLower(SHA256.HashData(Data.Span)[..16]);
}
