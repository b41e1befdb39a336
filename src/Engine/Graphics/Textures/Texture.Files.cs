namespace Engine;

using SkiaSharp;

public partial class Texture
{
    /// <summary>Every OpenGL takes that much, and no file fills the memory.</summary>
    const int Largest = 8192;

    /// <summary>Every picture file states its size within so many bytes.</summary>
    const int Head = 1 << 16;

    /// <summary>Reads at most so many bytes from the start of the file that it is decoded from.</summary>
    internal delegate ReadOnlyMemory<byte> FileReader(int most);

    /// <summary>
    /// Reads only the size. The pixels are decoded on a worker as soon as the texture is in sight, or before that by <see cref="Prepare"/>.
    /// Null if the file is no picture, or too large a one.
    /// </summary>
    /// <param name="isMixed">Others are mixed from it, as for sprites that are recoloured.</param>
    internal static Texture? Open(FileReader file, bool isMixed = false) => Read(file(Head), codec =>
    {
        var texture = new Texture(codec.Info.Width, codec.Info.Height, pixels: null);
        if (isMixed) texture.lent = new(() => texture.DecodeFrom(file, ReadStraight) ?? new Rgba[texture.Width * texture.Height]);
        else texture.source = file;
        return texture;
    });

    /// <summary>Reads PNG, JPEG, WebP and GIF, on any thread; null when the file is damaged or of another kind.</summary>
    public static Texture? Decode(byte[] file) => Read(file, PixelLevels.Decode) is { } levels
        ? new(levels.Width, levels.Height, pixels: null) { Levels = levels, source = _ => file }
        : null;

    static T? Read<T>(ReadOnlyMemory<byte> file, Func<SKCodec, T?> read) where T : class
    {
        using var data = SKData.CreateCopy(file.Span);
        using var codec = SKCodec.Create(data);
        return codec is null || codec.Info.Width > Largest || codec.Info.Height > Largest ? null : read(codec);
    }

    static unsafe Rgba[]? ReadStraight(SKCodec codec)
    {
        var info = Layout(codec.Info.Width, codec.Info.Height);
        var pixels = GC.AllocateUninitializedArray<Rgba>(info.Width * info.Height);
        fixed (Rgba* p = pixels)
            return codec.GetPixels(info, (nint)p) == SKCodecResult.Success ? pixels : null;
    }

    /// <summary>On any thread. Null, which the log explains, if the file is damaged or the disk fails.</summary>
    T? DecodeFrom<T>(FileReader file, Func<SKCodec, T?> read) where T : class
    {
        try
        {
            if (Read(file(int.MaxValue), read) is { } decoded) return decoded;
            Log.Error($"{this}: the picture is damaged");
        }
        catch (IOException failure)
        {
            Log.Error($"{this}: {failure.Message}");
        }
        return null;
    }
}
