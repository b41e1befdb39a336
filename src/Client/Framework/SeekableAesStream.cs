/*
 * XORs the data with a key stream made by encrypting block numbers with AES, so the same step
 * ciphers and deciphers. Read and Write both pass their bytes through Cipher, together with the
 * position of the first one. Position, length and seeking are those of the stream below, and this
 * class keeps no position of its own.
 */
namespace Corvel;

using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

/// <summary>
/// Ciphers a stream in place: each byte depends on its position only, so reading may begin anywhere.
/// Writing leaves the cipher in the caller's buffer.
/// </summary>
public sealed class SeekableAesStream : Stream
{
    const int Block = 16;

    readonly Stream baseStream;
    readonly Aes aes = Aes.Create();

    public SeekableAesStream(Stream baseStream, string password, byte[] salt)
    {
        this.baseStream = baseStream;
        aes.Key = DeriveKey(password, salt);
    }

    /// <summary>Whether the stream below goes with this one.</summary>
    public bool autoDisposeBaseStream { get; set; } = true;

    public override bool CanRead => baseStream.CanRead;
    public override bool CanSeek => baseStream.CanSeek;
    public override bool CanWrite => baseStream.CanWrite;
    public override long Length => baseStream.Length;

    public override long Position
    {
        get => baseStream.Position;
        set => baseStream.Position = value;
    }

    public override void Flush() => baseStream.Flush();

    public override void SetLength(long value) => baseStream.SetLength(value);

    public override long Seek(long offset, SeekOrigin origin) => baseStream.Seek(offset, origin);

    public override int Read(byte[] buffer, int offset, int count)
    {
        // Taken before the read, which moves the position on.
        var position = Position;
        var read = baseStream.Read(buffer, offset, count);
        // Only the bytes that arrived are deciphered, as a read may give fewer than count.
        Cipher(buffer.AsSpan(offset, read), position);
        return read;
    }

    public override void Write(byte[] buffer, int offset, int count)
    {
        Cipher(buffer.AsSpan(offset, count), Position);
        baseStream.Write(buffer, offset, count);
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing)
        {
            aes.Dispose();
            if (autoDisposeBaseStream) baseStream.Dispose();
        }
        base.Dispose(disposing);
    }

    void Cipher(Span<byte> bytes, long position)
    {
        const int blocks = 256;
        Span<byte> key = stackalloc byte[blocks * Block];
        while (bytes.Length > 0)
        {
            // Example: 30 bytes at position 20 skip 4 bytes of key stream and use 48, which are
            // blocks 2, 3 and 4. Later rounds begin on a block boundary.
            var skipped = (int)(position % Block);
            var count = Math.Min(bytes.Length, key.Length - skipped);
            var used = key[..((skipped + count + Block - 1) / Block * Block)];
            // The buffer still holds the last round's key stream, but each block must be zero
            // apart from the number in its first eight bytes.
            used.Clear();
            for (var i = 0; i < used.Length; i += Block) BinaryPrimitives.WriteInt64LittleEndian(used[i..], (position + i) / Block + 1);
            aes.EncryptEcb(used, used, PaddingMode.None);

            for (var i = 0; i < count; i++) bytes[i] ^= used[skipped + i];
            bytes = bytes[count..];
            position += count;
        }
    }

    /// <summary>
    /// The rounds, the hash and the cut from 20 bytes to 16 all shape the key, so changing any of
    /// them makes stored data unreadable.
    /// </summary>
    static byte[] DeriveKey(string password, byte[] salt)
    {
        byte[] hash = [.. Encoding.UTF8.GetBytes(password), .. salt];
        for (var i = 0; i < 100; i++) hash = SHA1.HashData(hash);
        return hash[..16];
    }
}
