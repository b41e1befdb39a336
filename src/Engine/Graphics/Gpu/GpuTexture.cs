namespace Engine;

using SkiaSharp;

/// <summary>A texture's pixels on the GPU: premultiplied, with mipmaps if asked for.</summary>
sealed class GpuTexture
{
    static readonly HashSet<GpuTexture> alive = [];  // keeps finalizers of the painting library from freeing them on other threads

    readonly uint id;
    readonly long bytes;
    readonly Dictionary<(Material, Rect), (int Version, SKShader Shader)> programs = [];

    public GpuTexture(int width, int height, bool mipmapped)
    {
        var context = Gpu.Skia;
        Levels = mipmapped ? BitOperations.Log2((uint)Math.Max(width, height)) + 1 : 1;
        id = Gl.CreateTexture(width, height, Levels);
        Gpu.Touched();
        Backend = new(width, height, mipmapped, new GRGlTextureInfo(0x0DE1, id, 0x8058));
        Image = SKImage.FromTexture(context, Backend, GRSurfaceOrigin.TopLeft, SKColorType.Rgba8888, SKAlphaType.Premul);
        Shader = Image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp,
            new SKSamplingOptions(SKFilterMode.Linear, mipmapped ? SKMipmapMode.Nearest : SKMipmapMode.None));
        LargeShader = mipmapped
            ? Image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear))
            : Shader;
        alive.Add(this);
        bytes = 4L * width * height * (mipmapped ? 4 : 3) / 3;
        Bytes += bytes;
        GC.AddMemoryPressure(bytes);
    }

    /// <summary>The bytes of all GPU textures together.</summary>
    public static long Bytes { get; private set; }

    public int Levels { get; }
    public GRBackendTexture Backend { get; }
    public SKImage Image { get; }
    public SKShader Shader { get; }

    /// <summary>The same without mipmaps: a quarter faster, and as good above <see cref="LeastLarge"/>.</summary>
    public SKShader LargeShader { get; }

    public const float LeastLarge = 0.6f;

    /// <summary>Set for a render target; freed together with the texture.</summary>
    public SKSurface? Surface { get; set; }

    /// <summary>Fills a block. Its place must be a multiple of 2 to the power of the last level that matters.</summary>
    public void Fill(int x, int y, PixelLevels pixels)
    {
        _ = Gpu.Skia;
        for (var i = 0; i < Math.Min(Levels, pixels.Count); i++)
            Gl.Fill(id, i, x >> i, y >> i, Math.Max(pixels.Width >> i, 1), Math.Max(pixels.Height >> i, 1), pixels[i]);
        GC.KeepAlive(pixels);
        Gpu.Touched();
    }

    /// <summary>The texture as seen through a material's program.</summary>
    public SKShader ShaderFor(Material material, Rect area)
    {
        if (programs.TryGetValue((material, area), out var built) && built.Version == material.Version) return built.Shader;

        built.Shader?.Dispose();
        if (programs.Count > 100) DropPrograms();
        built = (material.Version, material.Program.Build(material, Shader, area));
        programs[(material, area)] = built;
        return built.Shader;
    }

    void DropPrograms()
    {
        foreach (var (_, shader) in programs.Values) shader.Dispose();
        programs.Clear();
    }

    /// <summary>The pixels with straight alpha.</summary>
    public Rgba[] Read() => Read(new(0, 0, Image.Width, Image.Height));

    public unsafe Rgba[] Read(in Rect area)
    {
        _ = Gpu.Skia;
        int width = (int)area.Width, height = (int)area.Height;
        var pixels = GC.AllocateUninitializedArray<Rgba>(width * height);
        fixed (Rgba* p = pixels)
            if (!Image.ReadPixels(Texture.Layout(width, height), (nint)p, width * 4, (int)area.X, (int)area.Y))
                throw new InvalidOperationException("A picture could not be read back");
        return pixels;
    }

    public void Free()
    {
        if (!alive.Remove(this)) return;

        _ = Gpu.Skia;
        DropPrograms();
        Surface?.Dispose();
        Shader.Dispose();
        LargeShader.Dispose();
        Image.Dispose();
        Backend.Dispose();
        Gl.DeleteTexture(id);
        if (bytes > 4 << 20) Gpu.Freed();
        Bytes -= bytes;
        GC.RemoveMemoryPressure(bytes);
        Gpu.Touched();
    }
}
