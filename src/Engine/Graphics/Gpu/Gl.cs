/*
 * Looks up a handful of OpenGL functions at run time and wraps them for making, filling and
 * deleting textures and for pushing queued work to the driver. Gpu calls Load once its context is
 * current; until then the pointers are null and nothing else here may be called. Creating and
 * filling change the texture binding, and filling the pixel-store state too, which the painting
 * library caches, so GpuTexture calls Gpu.Touched afterwards.
 */
namespace Engine;

using SDL;

/// <summary>The few functions of OpenGL that are called directly.</summary>
static unsafe class Gl
{
    /// <summary>
    /// GpuTexture passes the values of Texture2D and Rgba8 to the painting library as well, so they
    /// must change together.
    /// </summary>
    const uint Texture2D = 0x0DE1, Rgba8 = 0x8058, RgbaFormat = 0x1908, UnsignedByte = 0x1401;

    static delegate* unmanaged<int, uint*, void> genTextures, deleteTextures;
    static delegate* unmanaged<uint, uint, void> bindTexture;
    static delegate* unmanaged<uint, uint, int, void> texParameter;
    static delegate* unmanaged<uint, int, void> pixelStore;
    static delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void> texImage;
    static delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void> texSubImage;
    static delegate* unmanaged<void> flush, finish;

    public static void Load()
    {
        genTextures = (delegate* unmanaged<int, uint*, void>)Find("glGenTextures");
        deleteTextures = (delegate* unmanaged<int, uint*, void>)Find("glDeleteTextures");
        bindTexture = (delegate* unmanaged<uint, uint, void>)Find("glBindTexture");
        texParameter = (delegate* unmanaged<uint, uint, int, void>)Find("glTexParameteri");
        pixelStore = (delegate* unmanaged<uint, int, void>)Find("glPixelStorei");
        texImage = (delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void>)Find("glTexImage2D");
        texSubImage = (delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void>)Find("glTexSubImage2D");
        flush = (delegate* unmanaged<void>)Find("glFlush");
        finish = (delegate* unmanaged<void>)Find("glFinish");
    }

    public static void Flush() => flush();

    /// <summary>
    /// Blocks until the GPU has done all earlier work, whereas Flush only submits it and returns.
    /// </summary>
    public static void Finish() => finish();

    /// <summary>An empty texture with the given number of mipmap levels.</summary>
    public static uint CreateTexture(int width, int height, int levels)
    {
        const uint maxLevel = 0x813D;
        uint id;
        genTextures(1, &id);
        bindTexture(Texture2D, id);
        // A driver that isn't told of the mipmaps first makes room for one level, and copies the whole texture when it is first painted.
        texParameter(Texture2D, maxLevel, levels - 1);
        // Each level halves the one before, but no side drops below 1: 256 × 64 with 9 levels ends
        // in 4 × 1, 2 × 1, 1 × 1. The null pointer reserves memory without setting any pixels.
        for (var i = 0; i < levels; i++)
            texImage(Texture2D, i, (int)Rgba8, Math.Max(width >> i, 1), Math.Max(height >> i, 1), 0, RgbaFormat, UnsignedByte, null);
        return id;
    }

    public static void Fill(uint id, int level, int x, int y, int width, int height, ReadOnlySpan<Rgba> pixels)
    {
        const uint alignment = 0x0CF5, rowLength = 0x0CF2;
        bindTexture(Texture2D, id);
        // Both settings outlive a call, so they are set each time: rows lie end to end, and pixels
        // must hold width * height entries, as OpenGL gets no length.
        pixelStore(alignment, 4);
        pixelStore(rowLength, 0);
        fixed (Rgba* p = pixels) texSubImage(Texture2D, level, x, y, width, height, RgbaFormat, UnsignedByte, p);
    }

    public static void DeleteTexture(uint id) => deleteTextures(1, &id);

    /// <summary>
    /// Throwing here makes a missing function fail in Load, by name, instead of as a call through
    /// null later.
    /// </summary>
    static nint Find(string name) =>
        SDL3.SDL_GL_GetProcAddress(name) is var found and not 0 ? found : throw new InvalidOperationException($"OpenGL has no {name}");
}
