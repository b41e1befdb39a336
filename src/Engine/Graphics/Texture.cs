using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>A picture made of pixels. Its rows run from the top.</summary>
public sealed partial class Texture : Thing
{
    Rgba[]? pixels;

    public Texture(int width, int height) : this(width, height, new Rgba[width * height]) { }

    internal Texture(int width, int height, Rgba[]? pixels)
    {
        Width = width;
        Height = height;
        this.pixels = pixels;
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Straight alpha. What is written here shows after <see cref="Upload"/>.</summary>
    public Span<Rgba> Pixels => pixels;

    public void Upload() { }

    public byte[] ToPng() => Encode(SKEncodedImageFormat.Png, 100);

    public byte[] ToJpeg(int quality) => Encode(SKEncodedImageFormat.Jpeg, quality);

    /// <summary>Reads PNG, JPEG, WebP and GIF, on any thread; null when the file is damaged or of another kind.</summary>
    public static Texture? Decode(byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null) return null;

        var info = Layout(codec.Info.Width, codec.Info.Height);
        var pixels = GC.AllocateUninitializedArray<Rgba>(info.Width * info.Height);
        unsafe
        {
            fixed (Rgba* p = pixels)
                if (codec.GetPixels(info, (nint)p) != SKCodecResult.Success) return null;
        }
        return new(info.Width, info.Height, pixels);
    }

    unsafe byte[] Encode(SKEncodedImageFormat format, int quality)
    {
        fixed (Rgba* p = Pixels)
        {
            using var map = new SKPixmap(Layout(Width, Height), (nint)p);
            using var data = map.Encode(format, quality) ?? throw new InvalidOperationException("The picture could not be encoded");
            return data.ToArray();
        }
    }

    static SKImageInfo Layout(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
}
