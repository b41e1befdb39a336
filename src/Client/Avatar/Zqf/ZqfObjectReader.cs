namespace Varnel.Ostrel.Avatar.Zqf;

using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using static ZqfObjectDef;

/// <summary>An opened ZQF file: its symbols by name, and the little-endian numbers they are made of. Past its end it reads zeros.</summary>
public sealed class ZqfObjectReader
{
    /// <summary>No deflate stream grows more than this many times.</summary>
    const int MostInflation = 1032;
    const int LongestBody = 16 << 20;

    /// <summary>An entry of the table is at least an empty name, an offset and a size.</summary>
    const int ShortestEntry = 10;

    readonly byte[] body;
    readonly Dictionary<string, long> positions = [];

    /// <exception cref="InvalidDataException">The file is no ZQF file, or damaged.</exception>
    public ZqfObjectReader(string name, byte[] file)
    {
        Filename = name;
        if (file.Length < HEADER_SIZE || !file.AsSpan().StartsWith("zqf"u8)) throw new InvalidDataException("it has no ZQF header");

        Version = BinaryPrimitives.ReadInt16LittleEndian(file.AsSpan(3));
        body = Inflate(file);
        ReadTable();
    }

    public string Filename { get; }
    public short Version { get; }
    public bool IsActionData => Filename.Contains(".zqa");

    /// <summary>Lets action data read the clips nested in their symbols, which they otherwise leave out.</summary>
    public bool ReadInstanceOfAction { get; set; }

    internal long Position { get; set; }
    internal bool Eof => Position >= body.Length;

    /// <summary>False, with the reason in the log, when the file is damaged.</summary>
    public static bool TryOpen(string name, byte[] file, [NotNullWhen(true)] out ZqfObjectReader? reader)
    {
        try
        {
            reader = new(name, file);
        }
        catch (InvalidDataException fault)
        {
            Log.Error($"The vector file '{name}' is refused: {fault.Message}");
            reader = null;
        }
        return reader != null;
    }

    public static bool TryOpen(string path, [NotNullWhen(true)] out ZqfObjectReader? reader) =>
        TryOpen(path, File.ReadAllBytes(path), out reader);

    public bool Has(string name) => positions.ContainsKey(name);

    /// <summary>Where a bitmap lies on its atlas page; null for an unknown name.</summary>
    public ZqfImage? GetBitmapData(string name)
    {
        var before = Position;
        if (!JumpTo(name)) return null;

        var page = ReadString();
        var flags = Read<byte>();
        var image = new ZqfImage(page == "" ? "" : InFolder(page), Rotated: (flags & 1) != 0, UvCorrect: (flags & 2) != 0,
            Left: Read<ushort>(), Top: Read<ushort>(), Right: Read<ushort>(), Bottom: Read<ushort>(),
            PageWidth: Read<ushort>(), PageHeight: Read<ushort>());
        Position = before;
        return image;
    }

    internal bool JumpTo(string name)
    {
        if (!positions.TryGetValue(name, out var position)) return false;

        Position = position;
        return true;
    }

    internal T Read<T>() where T : unmanaged
    {
        Span<byte> bytes = stackalloc byte[Unsafe.SizeOf<T>()];
        Take(bytes.Length).CopyTo(bytes);
        return MemoryMarshal.Read<T>(bytes);
    }

    internal string ReadString() => Encoding.UTF8.GetString(Take(Read<ushort>())).TrimEnd('\0');

    internal Rgba ReadColor() => CreateColor32(Read<uint>());

    /// <summary>The file's y points down, ours up.</summary>
    internal Vector2 ReadPoint() => Read<Vector2>() * new Vector2(1, -1);

    ReadOnlySpan<byte> Take(int count)
    {
        var rest = body.AsSpan((int)Math.Min(Position, body.Length));
        Position += count;
        return rest[..Math.Min(count, rest.Length)];
    }

    /// <summary>A name without any folder counts as a folder itself.</summary>
    string InFolder(string page) => Filename.LastIndexOf('/') is >= 0 and var slash ? Filename[..(slash + 1)] + page
        : Filename == "" ? page : $"{Filename}/{page}";

    /// <summary>Two bytes that nobody reads come before the raw deflate data. The checksum behind them is never compared.</summary>
    static byte[] Inflate(byte[] file)
    {
        var length = BinaryPrimitives.ReadUInt32LittleEndian(file.AsSpan(5));
        var stored = BinaryPrimitives.ReadUInt32LittleEndian(file.AsSpan(9));
        if (stored < 2 || stored > file.Length - HEADER_SIZE)
            throw new InvalidDataException($"it claims {stored} stored bytes, but holds {file.Length - HEADER_SIZE}");
        if (length > Math.Min((long)stored * MostInflation, LongestBody))
            throw new InvalidDataException($"it claims a body of {length} bytes, from {stored} stored ones");

        var body = new byte[length];
        using var inflated = new DeflateStream(new MemoryStream(file, HEADER_SIZE + 2, (int)stored - 2), CompressionMode.Decompress);
        inflated.ReadAtLeast(body, body.Length, throwOnEndOfStream: false);
        return inflated.ReadByte() < 0 ? body : throw new InvalidDataException($"its body is longer than the {length} bytes it claims");
    }

    /// <summary>Of two entries with one name the first counts.</summary>
    void ReadTable()
    {
        var count = Read<uint>();
        if (count > body.Length / ShortestEntry) throw new InvalidDataException($"it claims {count} symbols in {body.Length} bytes");

        for (var i = 0; i < count; i++)
        {
            var name = ReadString();
            var position = (long)Read<uint>() - HEADER_SIZE;
            _ = Read<uint>();  // the entry's size
            if (position < 0) throw new InvalidDataException($"its symbol '{name}' lies in the header");
            positions.TryAdd(name, position);
        }
    }
}
