/*
 * Checks that SeekableAesStream ciphers by position, so that any range can be read alone and the
 * size of the writes leaves no trace, and pins its key derivation and counter format against a
 * separate calculation.
 */
namespace Client.Tests.Framework;

using System.Security.Cryptography;
using Corvel;

public sealed class SeekableAesStreamTests
{
    static readonly byte[] Salt = [1, 2, 3];

    [Fact]
    public void Each_byte_depends_on_its_position_only()
    {
        var plain = new byte[10_000];
        new Random(1).NextBytes(plain);
        var file = Write(plain, plain.Length);

        Assert.Equal(plain.Length, file.Length);
        // Pieces of 7 bytes don't line up with the 16-byte AES blocks, so most writes start in the
        // middle of one.
        Assert.Equal(file, Write(plain, 7));

        using var stream = new SeekableAesStream(new MemoryStream(file), "pass", Salt);
        // The ranges jump backwards as well as forwards, start inside blocks, and the last ends
        // exactly at byte 10,000.
        foreach (var (at, count) in ((int, int)[])[(5000, 4999), (20, 10), (0, 1), (4095, 300), (9990, 10)])
        {
            var read = new byte[count + 2];
            stream.Position = at;
            Assert.Equal(count, stream.Read(read, 1, count));
            Assert.Equal(plain[at..(at + count)], read[1..^1]);
        }
    }

    [Fact]
    public void Keys_are_counted_from_one()
    {
        using var aes = Aes.Create();
        var hash = "pass"u8.ToArray().Concat(Salt).ToArray();
        for (var i = 0; i < 100; i++) hash = SHA1.HashData(hash);
        aes.Key = hash[..16];
        // Ciphering zeros yields the bare key stream, so it must equal the encrypted counters 1
        // and 2, written with the lowest byte first.
        byte[] counters = [1, .. new byte[15], 2, .. new byte[15]];

        Assert.Equal(aes.EncryptEcb(counters, PaddingMode.None), Write(new byte[32], 32));
    }

    static byte[] Write(byte[] plain, int step)
    {
        var file = new MemoryStream();
        using var stream = new SeekableAesStream(file, "pass", Salt);
        foreach (var part in plain.Chunk(step)) stream.Write(part, 0, part.Length);
        return file.ToArray();
    }
}
