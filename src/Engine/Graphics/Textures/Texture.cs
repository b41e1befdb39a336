namespace Engine;

using SkiaSharp;

/// <summary>A picture made of pixels. Its rows run from the top.</summary>
public sealed partial class Texture : Thing
{
    Rgba[]? pixels;
    LentPixels? lent;
    GpuTexture? gpu;
    bool edited;

    /// <summary>Ready to be uploaded to the GPU.</summary>
    PixelLevels? Levels
    {
        get;
        set
        {
            field = value;
            if (value is not null)
            {
                Opaque = value.Opaque;
                Blocks = value.Blocks;
            }
        }
    }

    public Texture(int width, int height) : this(width, height, new Rgba[width * height]) => edited = true;

    internal Texture(int width, int height, Rgba[]? pixels)
    {
        Width = width;
        Height = height;
        this.pixels = pixels;
    }

    /// <summary>Wraps a texture that exists only on the GPU, such as a render target's.</summary>
    internal Texture(int width, int height, GpuTexture gpu)
    {
        Width = width;
        Height = height;
        this.gpu = gpu;
    }

    ~Texture() => Free();

    /// <summary>For plain rectangles.</summary>
    internal static Texture White { get; } = Plain();

    public int Width { get; }
    public int Height { get; }

    /// <summary>Straight alpha. What is written here shows after <see cref="Upload"/>.</summary>
    public Span<Rgba> Pixels
    {
        get
        {
            if (Destroyed) return default;

            edited = true;
            return pixels ??= Read();
        }
    }

    /// <summary>Gives the pixels to a worker, which reads them once.</summary>
    internal Func<Rgba[]> Lend()
    {
        if (lent is not null) return lent.Read;

        var known = pixels ??= Read();
        return () => known;
    }

    /// <summary>True if surely nothing shows through.</summary>
    internal bool Opaque { get; private set; }

    internal PixelBlocks? Blocks { get; private set; }

    /// <summary>Set if cameras paint it.</summary>
    internal RenderTarget? Target { get; init; }

    /// <summary>Changes whenever the same texture may look different.</summary>
    internal int Version { get; private set; }

    /// <summary>The pixels on the GPU; null once destroyed.</summary>
    internal GpuTexture? Gpu
    {
        get
        {
            Wake();
            if (Destroyed || Levels is null && gpu is not null) return gpu;

            Levels ??= PixelLevels.FromStraight(pixels ??= Read(), Width, Height);
            gpu ??= new(Width, Height, mipmapped: true);
            gpu.Fill(0, 0, Levels);
            Levels.Free();
            Levels = null;
            if (!edited) pixels = null;  // most are only ever painted, and can be read back
            return gpu;
        }
    }

    public void Upload()
    {
        if (Destroyed || pixels is null) return;

        Levels?.Free();
        Levels = PixelLevels.FromStraight(pixels, Width, Height);
        Changed();
    }

    /// <summary>A small, blurred and grey copy, to be shown enlarged. Blurring while painting would cost ten frames' time.</summary>
    public unsafe Texture Softened()
    {
        const int Shrink = 4;
        const float Blur = 1.2f;
        var soft = new Texture(Math.Max(Width / Shrink, 1), Math.Max(Height / Shrink, 1));
        using var blur =
            SKImageFilter.CreateBlur(Blur, Blur, SKShaderTileMode.Clamp, input: null, new SKRect(0, 0, soft.Width, soft.Height));
        using var grey = SKColorFilter.CreateBlendMode(SKColors.Gray, SKBlendMode.Saturation);
        using var paint = new SKPaint { ImageFilter = blur, ColorFilter = grey };
        fixed (Rgba* from = pixels ?? Read(), to = soft.pixels)
        {
            using var picture = SKImage.FromPixels(Layout(Width, Height), (nint)from);
            using var surface = SKSurface.Create(Layout(soft.Width, soft.Height), (nint)to);
            surface.Canvas.DrawImage(picture, new SKRect(0, 0, soft.Width, soft.Height), new SKSamplingOptions(SKFilterMode.Linear), paint);
        }
        soft.Upload();
        return soft;
    }

    public byte[] ToPng() => Encode(pixels ?? Read(), SKEncodedImageFormat.Png, 100);

    public byte[] ToJpeg(int quality) => Encode(pixels ?? Read(), SKEncodedImageFormat.Jpeg, quality);

    /// <summary>Encodes on a worker. The texture may be destroyed meanwhile, but not written to.</summary>
    public Task<byte[]> ToJpegAsync(int quality)
    {
        var source = pixels ?? Read();
        return Loop.Background(() => Encode(source, SKEncodedImageFormat.Jpeg, quality));
    }

    internal void Changed() => Version++;

    static Texture Plain()
    {
        var white = new Texture(4, 4);
        white.Pixels.Fill(new(255, 255, 255));
        white.Upload();
        return white;
    }

    /// <summary>Destroys this, but not the pixels on the GPU, which others go on using.</summary>
    internal void Abandon()
    {
        gpu = null;
        Destroy();
    }

    private protected override void Release()
    {
        GC.SuppressFinalize(this);
        Free();
        pixels = null;
        if (waking is { IsCompleted: true }) TakeDecoded();
        waking = null;
        Levels?.Free();
        Levels = null;
        lent = null;
        source = null;
    }

    Rgba[] Read()
    {
        if (lent is not null) return lent.Read();

        Wake();
        return Levels?.Read() ?? gpu?.Read() ?? [];
    }

    void Free()
    {
        if (gpu is not null) Engine.Gpu.Drop(gpu);
        gpu = null;
    }

    unsafe byte[] Encode(Rgba[] source, SKEncodedImageFormat format, int quality)
    {
        fixed (Rgba* p = source)
        {
            if (p == null) return [];

            using var map = new SKPixmap(Layout(Width, Height), (nint)p);
            using var data = map.Encode(format, quality) ?? throw new InvalidOperationException($"{this} can't be written as {format}");
            return data.ToArray();
        }
    }

    internal static SKImageInfo Layout(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
}
