namespace Engine;

using System.Runtime.InteropServices;

/// <summary>The checksum of bundles: CRC-32C, which processors compute themselves.</summary>
public static class Crc
{
    /// <param name="before">The checksum of what comes before these bytes.</param>
    public static uint Of(ReadOnlySpan<byte> bytes, uint before = 0)
    {
        var crc = ~before;
        var words = MemoryMarshal.Cast<byte, ulong>(bytes);
        foreach (var word in words) crc = BitOperations.Crc32C(crc, word);
        foreach (var rest in bytes[(words.Length * sizeof(ulong))..]) crc = BitOperations.Crc32C(crc, rest);
        return ~crc;
    }
}
