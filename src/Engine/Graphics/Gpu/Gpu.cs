namespace Engine;

using System.Collections.Concurrent;
using SDL;
using SkiaSharp;

/// <summary>
/// The program's one GL context and the library that paints through it. Made when first needed: without a window, in one that nobody sees.
/// </summary>
static unsafe class Gpu
{
    const int NudgedFrames = 30, NudgedSlots = 8;

    static readonly ConcurrentQueue<GpuTexture> dropped = [];
    static SDL_Window* window;
    static SDL_GLContextState* context;
    static GRContext? skia;
    static SKSurface? dot;
    static int thread;
    static int nudgesLeft;

    /// <summary>Counts the pictures shown.</summary>
    public static long Frames { get; private set; }

    /// <summary>The painting library's context, ready for use on this thread.</summary>
    public static GRContext Skia
    {
        get
        {
            if (thread != Environment.CurrentManagedThreadId) Take();
            return skia!;
        }
    }

    /// <summary>Paints into this window from now on. Call before anything else here.</summary>
    public static void Start(SDL_Window* shown)
    {
        window = shown;
        Take();
    }

    /// <summary>Lets another thread take over; headless phones follow one another on several.</summary>
    public static void Release()
    {
        if (thread == Environment.CurrentManagedThreadId) SDL3.SDL_GL_MakeCurrent(window, null);
        thread = 0;
    }

    /// <summary>To be called when textures were filled past the painting library.</summary>
    public static void Touched() => skia!.ResetContext(GRGlBackendState.TextureBinding | GRGlBackendState.PixelStore);

    /// <summary>Frees a texture soon; on any thread.</summary>
    public static void Drop(GpuTexture texture) => dropped.Enqueue(texture);

    public static void NextFrame()
    {
        Frames++;
        while (dropped.TryDequeue(out var texture)) texture.Free();
    }

    /// <summary>Starts the painting. What runs until <see cref="Finish"/> or the swap costs no time.</summary>
    public static void Flush()
    {
        Skia.Flush();
        Gl.Flush();
        if (nudgesLeft > 0) Nudge();
    }

    /// <summary>A large texture was deleted. Only frames that are painted count: a still page may follow.</summary>
    public static void Freed() => nudgesLeft = NudgedFrames;

    /// <summary>Has the driver let go of what was just deleted, before new textures come.</summary>
    public static void LetGo()
    {
        if (nudgesLeft == NudgedFrames) Nudge();
    }

    public static void Finish()
    {
        Flush();
        Gl.Finish();
    }

    /// <summary>
    /// The software driver keeps a job's textures, deleted or not, until it uses that job's slot again, and only busy frames reach the
    /// later slots. Tiny jobs that queue behind a running frame take them in turn, and a whole room's pages come free.
    /// </summary>
    static void Nudge()
    {
        nudgesLeft--;
        dot ??= SKSurface.Create(Skia, budgeted: false, new SKImageInfo(1, 1));
        for (var slot = 0; slot < NudgedSlots; slot++)
        {
            dot.Canvas.Clear(SKColors.Black);
            dot.Flush();
            Gl.Flush();
        }
    }

    static void Take()
    {
        if (window == null) window = Hidden();
        if (context == null)
        {
            context = SDL3.SDL_GL_CreateContext(window);
            if (context == null) throw new InvalidOperationException($"No OpenGL: {SDL3.SDL_GetError()}");
        }
        if (!SDL3.SDL_GL_MakeCurrent(window, context))
            throw new InvalidOperationException($"OpenGL is in use elsewhere: {SDL3.SDL_GetError()}");
        thread = Environment.CurrentManagedThreadId;
        if (skia is not null) return;

        Gl.Load();
        // The library would crash under X11 if it got functions of EGL.
        using var functions =
            GRGlInterface.Create(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL3.SDL_GL_GetProcAddress(name));
        skia = GRContext.CreateGl(functions) ?? throw new InvalidOperationException("This OpenGL is too old to paint with");
        skia.SetResourceCacheLimit(32 << 20);
    }

    static SDL_Window* Hidden()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen");
        if (!SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO)) throw new InvalidOperationException($"No video: {SDL3.SDL_GetError()}");
        AskForContext();
        var made = SDL3.SDL_CreateWindow("", 64, 64, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        return made != null ? made : throw new InvalidOperationException($"No hidden window: {SDL3.SDL_GetError()}");
    }

    /// <summary>What a window must be made with.</summary>
    public static void AskForContext()
    {
        SDL3.SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL3.SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL3.SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
    }
}
