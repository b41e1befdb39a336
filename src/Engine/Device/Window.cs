/*
 * Opens an SDL window with an OpenGL context, paints the picture in it through Skia and turns
 * SDL's events into WindowEvents. A frame runs from Next, called until it returns false, through
 * Begin, which hands out the film's painter, to Show, which develops the film and swaps. Box
 * measures the window anew at each use and ties both directions together: Show places the picture
 * by it, and pointer and caret positions are converted with it. Text input ends late on purpose,
 * so StartTyping, StopTyping, Next and Translate share the state of the composition and the time
 * of the last key.
 */
namespace Engine;

using System.Collections.Frozen;
using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;

/// <summary>The window on the player's desktop, which shows the phone's picture at its own resolution.</summary>
sealed unsafe class Window : IWindow
{
    /// <summary>
    /// A key that is missing here gets a name only together with Ctrl or Command. What it types
    /// arrives as text input instead.
    /// </summary>
    static readonly FrozenDictionary<SDL_Keycode, string> keys = new Dictionary<SDL_Keycode, string>
    {
        [SDL_Keycode.SDLK_LEFT] = "Left",
        [SDL_Keycode.SDLK_RIGHT] = "Right",
        [SDL_Keycode.SDLK_UP] = "Up",
        [SDL_Keycode.SDLK_DOWN] = "Down",
        [SDL_Keycode.SDLK_HOME] = "Home",
        [SDL_Keycode.SDLK_END] = "End",
        [SDL_Keycode.SDLK_PAGEUP] = "PageUp",
        [SDL_Keycode.SDLK_PAGEDOWN] = "PageDown",
        [SDL_Keycode.SDLK_BACKSPACE] = "Backspace",
        [SDL_Keycode.SDLK_DELETE] = "Delete",
        [SDL_Keycode.SDLK_INSERT] = "Insert",
        [SDL_Keycode.SDLK_TAB] = "Tab",
        [SDL_Keycode.SDLK_SPACE] = "Space",
        [SDL_Keycode.SDLK_RETURN] = "Enter",
        [SDL_Keycode.SDLK_KP_ENTER] = "Enter",
        [SDL_Keycode.SDLK_ESCAPE] = "Escape",
        [SDL_Keycode.SDLK_AC_BACK] = "Escape",
    }.ToFrozenDictionary();

    /// <summary>Milliseconds in which an input method answers for a key. One that is cut off meanwhile misses the next key.</summary>
    const ulong KeyTakes = 50;

    /// <summary>In which the system's opener of web pages finds out that there is no browser.</summary>
    static readonly TimeSpan openerPatience = TimeSpan.FromSeconds(10);

    /// <summary>
    /// The picture's full area in points, for painting all of it rather than the changed parts.
    /// </summary>
    static readonly Rect whole = new(0, 0, Screen.Width, Screen.Height);

    /// <summary>
    /// Stays null under the constructor for tests.
    /// </summary>
    readonly SDL_Window* window;
    /// <summary>
    /// Null except on Linux, so each use has to allow for that.
    /// </summary>
    readonly NoticeService? notices;
    readonly Film film = new();
    /// <summary>
    /// Src replaces the pixels below instead of blending with them. The sides stay black until
    /// SetSides gives them a shader.
    /// </summary>
    readonly SKPaint copying = new() { BlendMode = SKBlendMode.Src }, sides = new() { Color = SKColors.Black };
    /// <summary>
    /// Wraps the window's own framebuffer. Show has Resize make it for the first frame and again
    /// whenever the box changes.
    /// </summary>
    SKSurface? surface;
    /// <summary>
    /// The picture at the box's size, without the sides. It is made at the first small change after
    /// a Resize.
    /// </summary>
    GpuSurface? kept;
    /// <summary>
    /// True while the kept copy lacks what was painted straight onto the window. The next small
    /// change then has to repaint all of it.
    /// </summary>
    bool keptIsOld = true;
    /// <summary>
    /// The box that the surface was made for, whereas the property Box is the window's present one.
    /// Show compares the two to notice a new size.
    /// </summary>
    Letterbox box;
    /// <summary>
    /// Stale makes Show paint even if the film has nothing new. Hidden makes Begin return null.
    /// </summary>
    bool stale = true, hidden;
    /// <summary>
    /// SDL's ticks at the last key press, or at the moment when StopTyping cut a composition off.
    /// </summary>
    ulong keyAt;
    /// <summary>
    /// When text input shall end, in SDL's ticks. Null if no end is pending.
    /// </summary>
    ulong? stopAt;
    /// <summary>
    /// The text not yet committed, and the one that StopTyping has cut off, kept to recognise it if
    /// the input method commits it once more.
    /// </summary>
    string composing = "", cut = "";
    /// <summary>
    /// Whether the event translated last was a key press, including those that gave the caller
    /// nothing.
    /// </summary>
    bool lastWasKey;
    (Rect Line, float Caret, Letterbox Box) typingAt;

    /// <summary>Without a display, for tests that replay its events.</summary>
    internal Window() { }

    /// <summary>
    /// The order matters: hints come before the video system starts, and the swap interval needs
    /// the context of a window. Each failure seen here is thrown as an InvalidOperationException,
    /// which TryOpen turns into null.
    /// </summary>
    Window(string title, string id)
    {
        Hint(SDL3.SDL_HINT_APP_ID, id);
        Hint(SDL3.SDL_HINT_APP_NAME, title);
        Hint(SDL3.SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        Hint(SDL3.SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        Hint(SDL3.SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        Hint(SDL3.SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        if (!Locale.IsUtf8) SDL3.SDL_setenv_unsafe("LC_ALL", "C.UTF-8", 1);  // typing crashes the library under any other

        // Without a display the library would settle for one that nobody sees.
        if (!SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO) || SDL3.SDL_GetCurrentVideoDriver() is "offscreen" or "dummy" or "evdev")
            throw new InvalidOperationException("There is no display");

        LostDisplay.Watch();
        Commits.Watch();
        Gpu.AskForContext();
        // This size is provisional. The window stays hidden until Arrange has given it its size
        // and place.
        window = SDL3.SDL_CreateWindow(title, Screen.Width / 2, Screen.Height / 2,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
                | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        if (window == null) throw Failure("No window");

        Arrange();
        Gpu.Start(window);
        // Each swap waits for the display's refresh, so that pictures don't tear.
        SDL3.SDL_GL_SetSwapInterval(1);
        SDL3.SDL_ShowWindow(window);
        if (OperatingSystem.IsLinux()) notices = new(id, title);

        static void Hint(ReadOnlySpan<byte> name, string value) => SDL3.SDL_SetHint(name, value);
    }

    /// <summary>Null if this machine can't show one; the log says why.</summary>
    public static Window? TryOpen(string title, string id)
    {
        // Exceptions of other kinds, such as the one for a missing native library, pass through to
        // the caller.
        try
        {
            return new(title, id);
        }
        catch (InvalidOperationException failure)
        {
            Log.Error($"The window can't be opened. {failure.Message}.");
            return null;
        }
    }

    public void SetIcon(Sprite icon)
    {
        int width = (int)icon.Area.Width, height = (int)icon.Area.Height;
        var read = icon.Read();
        notices?.SetIcon(width, height, MemoryMarshal.AsBytes(read.AsSpan()).ToArray());
        fixed (Rgba* pixels = read)
        {
            // The surface borrows the pinned pixels, so it must be destroyed before the fixed
            // block ends. A row takes 4 bytes a pixel: 64 pixels make 256.
            var picture = SDL3.SDL_CreateSurfaceFrom(width, height, SDL3.SDL_PIXELFORMAT_RGBA32, (nint)pixels, width * 4);
            if (!SDL3.SDL_SetWindowIcon(window, picture)) Log.Note($"This desktop takes no icon: {SDL3.SDL_GetError()}");
            SDL3.SDL_DestroySurface(picture);
        }
    }

    public void SetSides(Sprite tile)
    {
        var info = new SKImageInfo((int)tile.Area.Width, (int)tile.Area.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var image = SKImage.FromPixelCopy(info, MemoryMarshal.AsBytes(tile.Read().AsSpan()).ToArray());
        sides.Shader = image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat);
        // The film knows nothing of the sides, so without this a still picture would keep the old
        // ones.
        stale = true;
    }

    public bool Next(out WindowEvent next)
    {
        SDL_Event e;
        // Events without a meaning for the caller are skipped, so false says that the queue is
        // empty, not that one event was ignored.
        while (SDL3.SDL_PollEvent(&e))
            if (Translate(e) is { } known)
            {
                next = known;
                return true;
            }
        // Checked once the queue is empty, so that answers which have already arrived are taken
        // first. While stopAt is null the comparison is false.
        if (SDL3.SDL_GetTicks() >= stopAt) StopNow();
        next = default;
        return false;
    }

    public IPainter? Begin() => hidden ? null : film.Begin();

    public void Show()
    {
        var now = Box;
        // Without a picture there is no swap, and the window keeps what it shows.
        if (film.Develop(anyway: stale || box != now, out var changes) is not { } picture) return;

        if (surface is null || box != now) Resize(now);
        stale = false;
        // After a swap the content of the back buffer is undefined, so the sides are painted in
        // each frame, not just after a resize.
        if (box.HasSides) surface!.Canvas.DrawPaint(sides);
        else surface!.Canvas.Clear(SKColors.Black);
        surface.Canvas.Save();
        surface.Canvas.ClipRect(SKRect.Create(box.Corner.X, box.Corner.Y, box.Size.X, box.Size.Y));
        // Beyond half of the picture the detour over the kept copy is left out. The copy then lags
        // behind and is marked old.
        if (changes.Area > Screen.Width * Screen.Height / 2)
        {
            // The left matrix applies first: the picture is scaled to pixels, then moved to the
            // box's corner. The kept copy needs no move, as it begins at the corner.
            surface.Canvas.Paint(picture, box.ToPixels * Matrix3x2.CreateTranslation(box.Corner), whole, Color.Black);
            keptIsOld = true;
        }
        else
        {
            // Frames in which little moves are painted there alone, on a copy that outlives the swap.
            kept ??= new((int)box.Size.X, (int)box.Size.Y);
            // The changed parts suffice only if the copy holds the frame before; otherwise all of
            // it is painted.
            kept.Paint(picture, box.ToPixels, keptIsOld ? [whole] : changes.Parts, Color.Black);
            surface.Canvas.DrawImage(kept.Texture.Image, box.Corner.X, box.Corner.Y, SKSamplingOptions.Default, copying);
            keptIsOld = false;
        }
        surface.Canvas.Restore();
        Gpu.Flush();
        SDL3.SDL_GL_SwapWindow(window);
    }

    public string Clipboard
    {
        get => SDL3.SDL_GetClipboardText() ?? "";
        set => SDL3.SDL_SetClipboardText(value);
    }

    public bool Browse(string address)
    {
        try
        {
            // Without a browser the system's opener ends with an error. What runs on is the browser itself.
            using var opener = Process.Start(new ProcessStartInfo(address) { UseShellExecute = true });
            // This can block for the whole patience. True if no new process was started, if it
            // still runs after that time, or if it ended with 0; an exit code of 3 gives false.
            // The order matters, since ExitCode throws while the process runs.
            return opener is null || !opener.WaitForExit(openerPatience) || opener.ExitCode == 0;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }

    public void StartTyping(Rect line, float caret)
    {
        // Revokes a pending end, so that input goes on when the player moves from one field to the
        // next.
        stopAt = null;
        var place = (line, caret, Box);
        bool typing = SDL3.SDL_TextInputActive(window);
        // Repeated calls cost little while nothing moves. The box is part of the comparison, so a
        // resized window gets its area anew.
        if (typing && place == typingAt) return;

        typingAt = place;
        Vector2 from = ToUnits(new(line.Left, line.Top)), to = ToUnits(new(line.Right, line.Bottom));
        var area = new SDL_Rect { x = (int)from.X, y = (int)from.Y, w = (int)(to.X - from.X), h = (int)(to.Y - from.Y) };
        // SDL wants the caret relative to the area's left edge: an area at 100 and a caret at 130
        // give 30.
        SDL3.SDL_SetTextInputArea(window, &area, (int)(ToUnits(new(caret, 0)).X - from.X));
        if (!typing) SDL3.SDL_StartTextInput(window);
    }

    public void StopTyping()
    {
        if (composing.Length > 0)
        {
            // Some input methods commit the word once more when they are cut off, and must find somebody who takes it.
            StopNow();
            SDL3.SDL_StartTextInput(window);
            keyAt = SDL3.SDL_GetTicks();
            (cut, composing) = (composing, "");
        }
        // With a key at 1000, a call at 1020 sets the end to 1050, and one at 1060 stops at once.
        // After a cut composition keyAt is now, so that input stays on for the full 50.
        if (SDL3.SDL_GetTicks() - keyAt < KeyTakes) stopAt = keyAt + KeyTakes;
        else StopNow();
    }

    public bool IsAway => IsMinimised || (SDL3.SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) == 0;

    public bool IsMinimised => (SDL3.SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;

    public void Raise()
    {
        if (IsMinimised) SDL3.SDL_RestoreWindow(window);
        SDL3.SDL_RaiseWindow(window);
    }

    public bool TryNotify(string title, string text, Action clicked) => notices?.TryShow(title, text, clicked) ?? false;

    void StopNow()
    {
        stopAt = null;
        SDL3.SDL_StopTextInput(window);
    }

    public void Dispose()
    {
        notices?.Dispose();
        surface?.Dispose();
        kept?.Texture.Free();
        SDL3.SDL_HideWindow(window);  // the context still belongs to it
    }

    /// <summary>In the middle of the screen, and nearly as high.</summary>
    void Arrange()
    {
        const float share = 0.85f;
        SDL_Rect usable;
        // The height is 85 % of the usable one, or less if the width wouldn't fit. For a 9:16
        // picture on 1920 by 1000 it is the smaller of 850 and 3413, which makes a window of 478
        // by 850.
        var height = SDL3.SDL_GetDisplayUsableBounds(SDL3.SDL_GetDisplayForWindow(window), &usable)
            ? Math.Min(usable.h * share, (float)usable.w * Screen.Height / Screen.Width)
            : Screen.Height / 2;
        SDL3.SDL_SetWindowMinimumSize(window, 225, 400);
        SDL3.SDL_SetWindowSize(window, (int)(height * Screen.Width / Screen.Height), (int)height);
        SDL3.SDL_SetWindowPosition(window, (int)SDL3.SDL_WINDOWPOS_CENTERED, (int)SDL3.SDL_WINDOWPOS_CENTERED);
    }

    void Resize(Letterbox to)
    {
        const uint rgba8 = 0x8058;
        surface?.Dispose();
        // The copy has the old box's size. Show makes a new one when it needs it.
        kept?.Texture.Free();
        box = to;
        kept = null;
        keptIsOld = true;
        // Framebuffer 0 is the window's own. OpenGL counts its rows from the bottom, hence the
        // origin below; with the other one the picture would stand on its head.
        using var target = new GRBackendRenderTarget(to.Width, to.Height, 0, 8, new GRGlFramebufferInfo(0, rgba8));
        surface = SKSurface.Create(Gpu.Skia, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
            ?? throw new InvalidOperationException("The window can't be painted on");
    }

    /// <summary>
    /// Null means that the caller learns nothing, though the event may still have changed the state
    /// here.
    /// </summary>
    WindowEvent? Translate(in SDL_Event e)
    {
        var followsKey = lastWasKey;
        lastWasKey = e.Type == SDL_EventType.SDL_EVENT_KEY_DOWN;
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                return new(WindowEventKind.Move, ToPoint(e.motion.x, e.motion.y));
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                return new(WindowEventKind.Press, ToPoint(e.button.x, e.button.y));
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_RIGHT:
                return new(WindowEventKind.PressThree, ToPoint(e.button.x, e.button.y));
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_RIGHT:
                return new(WindowEventKind.ReleaseThree, ToPoint(e.button.x, e.button.y));
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                return new(WindowEventKind.Release, ToPoint(e.button.x, e.button.y));
            // The stronger direction wins: 2 across and 1 down scroll sideways by -2. SDL counts
            // to the right, WheelSideways to the left, hence the minus.
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL when Math.Abs(e.wheel.x) > Math.Abs(e.wheel.y):
                return new(WindowEventKind.WheelSideways, ToPoint(e.wheel.mouse_x, e.wheel.mouse_y), -e.wheel.x);
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL when e.wheel.y != 0:
                return new(WindowEventKind.Wheel, ToPoint(e.wheel.mouse_x, e.wheel.mouse_y), e.wheel.y);
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                keyAt = SDL3.SDL_GetTicks();
                // A key that is held down repeats, which would lead back through one screen after another.
                return KeyName(e.key) is { } key && !(e.key.repeat && key == "Escape") ? new(WindowEventKind.Key, Text: key) : null;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                var text = e.text.GetText() ?? "";
                // However late it comes: a word that is typed again is composed first, or comes right after its key.
                var isCutWord = text == cut && !followsKey;
                // A commit ends the composition. Clearing the cut word too means that one
                // repetition is swallowed, and the same word typed later gets through.
                composing = cut = "";
                return isCutWord ? null : new(WindowEventKind.Text, Text: text);
            case SDL_EventType.SDL_EVENT_USER when Commits.IsDropped(composing):
                var word = composing;
                composing = "";
                return new(WindowEventKind.Text, Text: word);
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                composing = e.edit.GetText() ?? "";
                // An empty composition leaves the cut word alone, as the late commit may still
                // follow it.
                if (composing != "") cut = "";
                return Composition(composing, e.edit.start, e.edit.length);
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                return new(WindowEventKind.Focus);
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                notices?.Search();
                return new(WindowEventKind.Blur);
            case SDL_EventType.SDL_EVENT_QUIT:
                return new(WindowEventKind.Quit);
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED or SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                hidden = false;
                // What the window showed may be lost, so the next Show paints even a picture that
                // hasn't changed.
                stale = true;
                return null;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_HIDDEN
                or SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED:
                hidden = true;
                return null;
            default:
                return null;
        }
    }

    /// <summary>Some input methods always report 0 as their caret. People type at the end, so that's where it is shown.</summary>
    static WindowEvent Composition(string text, int start, int length) => start > 0 || length > 0
        ? new(WindowEventKind.Composition, Text: text, Start: start, Length: length)
        : new(WindowEventKind.Composition, Text: text, Start: text.Length);

    /// <summary>Keys that type nothing, and all with Ctrl, which other systems call Command.</summary>
    static string? KeyName(in SDL_KeyboardEvent e)
    {
        var command = (e.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0;
        if (!keys.TryGetValue(e.key, out var name))
        {
            // SDL's codes for printable keys are their ASCII characters, so the cast below gives
            // the letter. Without Ctrl or Command null is right, because the character comes as
            // text.
            if (!command || (uint)e.key is not (> ' ' and < 127)) return null;

            name = char.ToUpperInvariant((char)e.key).ToString();
        }
        // Shift goes in front first, so the names read "Ctrl+Shift+C", not the other way round.
        if ((e.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0) name = "Shift+" + name;
        return command ? "Ctrl+" + name : name;
    }

    /// <summary>
    /// SDL reports the pointer in window units, the box counts in pixels: at a density of 2, 100
    /// units are 200 pixels. ToUnits goes the same way back.
    /// </summary>
    Vector2 ToPoint(float x, float y) => Box.ToPoint(new Vector2(x, y) * SDL3.SDL_GetWindowPixelDensity(window));

    Vector2 ToUnits(Vector2 point) => Box.ToPixel(point) / SDL3.SDL_GetWindowPixelDensity(window);

    Letterbox Box
    {
        get
        {
            int width, height;
            SDL3.SDL_GetWindowSizeInPixels(window, &width, &height);
            return new(width, height);
        }
    }

    /// <summary>
    /// To be called right after the failure, before another SDL call can replace the error text.
    /// </summary>
    static InvalidOperationException Failure(string what) => new($"{what}: {SDL3.SDL_GetError()}");
}
