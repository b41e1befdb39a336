namespace Engine;

using System.Diagnostics;
using System.Runtime.InteropServices;

public static partial class Device
{
    static bool quitting, failed;

    /// <summary>The window, or what stands for it in tests; null if nobody looks.</summary>
    internal static IWindow? Window { get; set; }

    /// <summary>False where no frame is painted, as in most scripts, so that nothing needs to be got ready for it.</summary>
    internal static bool IsWatched => Window is not (null or HiddenWindow { Paints: false });

    /// <summary>Opens the window, begins what the program does, and returns its exit code when it ends.</summary>
    /// <param name="id">The application id by which the desktop groups this program's windows.</param>
    public static int Run(Func<Task> begin, string title = "", string id = "game")
    {
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        // Its terminal was closed.
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
        // The program's own assets are opened while the driver gets the window ready.
        var opening = Task.Run(() => Bundle.Builtin);
        using var window = Engine.Window.TryOpen(title, id);
        if (window is null) return 1;

        using var sound = SoundDevice.Open();
        Task.WaitAny(opening);
        Window = window;
        var before = SynchronizationContext.Current;
        Loop.Start();
        begin().Forget();

        var last = Stopwatch.GetTimestamp();
        var due = last;
        while (!quitting)
        {
            var now = Stopwatch.GetTimestamp();
            Loop.Step(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;

            // The swap may have waited for the monitor already. Late frames are not made up for.
            due = Math.Max(due + Stopwatch.Frequency / Loop.Fps, now);
            var left = Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), due);
            if (left > TimeSpan.Zero) SDL.SDL3.SDL_DelayNS((ulong)left.TotalNanoseconds);
        }
        Loop.Stop();
        Window = null;

        // Whatever the caller still awaits would wait for a loop that has ended.
        SynchronizationContext.SetSynchronizationContext(before);
        return failed ? 1 : 0;

        static void End(PosixSignalContext context)
        {
            context.Cancel = true;
            Loop.Post(Quit);
        }
    }

    /// <summary>What the desktop shows for the window.</summary>
    public static void SetIcon(Sprite icon) => (Window as Window)?.SetIcon(icon);

    /// <summary>What fills a window beside the phone's picture, tile by tile.</summary>
    public static void SetSides(Sprite tile) => (Window as Window)?.SetSides(tile);

    /// <summary>Brings the window to the front, with the focus.</summary>
    public static void Raise() => Window?.Raise();

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit() => quitting = true;

    /// <summary>Ends it with an error, for a reason that has been logged.</summary>
    public static void Fail() => quitting = failed = true;
}
