namespace Engine;

/// <summary>The fingers of this frame.</summary>
public static class Touches
{
    static readonly List<Touch> now = [];
    static WindowEvent? waiting;

    public static IReadOnlyList<Touch> Now => now;

    /// <summary>Where a three-finger press lies, which the right button emulates. It reaches no widget.</summary>
    public static Vector2? Three { get; private set; }

    /// <summary>Where the mouse was last seen, also while no button is down.</summary>
    public static Vector2 Mouse { get; private set; }

    internal static Touch Last { get; private set; }

    /// <summary>Presses what lies there, as a finger would.</summary>
    public static void Tap(Vector2 point)
    {
        Pointer.Press(new(0, point, default, Phase.Began));
        Pointer.Release(new(0, point, default, Phase.Ended));
    }

    /// <summary>Takes the window's events. A finger changes its phase once a frame, so that nobody misses a quick tap.</summary>
    internal static void Step()
    {
        if (Device.Window is not { } window) return;

        var before = now.Count > 0 ? now[0] : default(Touch?);
        now.Clear();
        if (before is { Phase: not Phase.Ended } held) now.Add(held with { Delta = default, Phase = Phase.Still });

        while (Next(window) is { } next)
        {
            if (Changes(next.Kind) && now.Count > 0 && now[0].Phase is Phase.Began or Phase.Ended) break;

            waiting = null;
            // Mice report many moves a frame; only the last position counts.
            if (next.Kind != WindowEventKind.Move || Next(window) is not { Kind: WindowEventKind.Move }) Take(next);
        }
    }

    /// <summary>The next event, which stays the next until it is taken from <see cref="waiting"/>.</summary>
    static WindowEvent? Next(IWindow window) => waiting ??= window.Next(out var next) ? next : null;

    static bool Changes(WindowEventKind kind) => kind is WindowEventKind.Press or WindowEventKind.Release;

    static void Take(in WindowEvent next)
    {
        if (next.Kind is WindowEventKind.Press or WindowEventKind.Move or WindowEventKind.Release) Mouse = next.Point;
        switch (next.Kind)
        {
            case WindowEventKind.Press:
                KeyFocus.Clear();
                Set(new(0, next.Point, default, Phase.Began));
                Pointer.Press(Last);
                break;
            case WindowEventKind.Move when now.Count > 0 && now[0].Phase != Phase.Ended:
                var held = now[0];
                var phase = held.Phase == Phase.Began ? Phase.Began : Phase.Moved;
                var step = next.Point - held.Point;
                Set(new(0, next.Point, held.Delta + step, phase));
                Pointer.Move(Last with { Delta = step });
                break;
            case WindowEventKind.Release when now.Count > 0:
                Set(new(0, next.Point, next.Point - now[0].Point, Phase.Ended));
                Pointer.Release(Last);
                break;
            case WindowEventKind.PressThree or WindowEventKind.ReleaseThree:
                Three = next.Kind == WindowEventKind.PressThree ? next.Point : null;
                break;
            case WindowEventKind.Wheel or WindowEventKind.WheelSideways:
                Pointer.Wheel(next.Point, next.Amount, sideways: next.Kind == WindowEventKind.WheelSideways);
                break;
            case WindowEventKind.Quit:
                if (Device.CloseRequested.Heard) Device.CloseRequested.Raise(Unit.Default);
                else Device.Quit();
                break;
            default:
                if (next.Kind == WindowEventKind.Focus) Device.Focused.Raise(Unit.Default);
                if (next.Kind == WindowEventKind.Blur)
                {
                    LetGo();
                    Device.Paused.Raise(Unit.Default);
                }
                Keyboard.Take(next);
                break;
        }
    }

    /// <summary>Without the focus the window may never hear that a button has been released, and the finger would stick.</summary>
    static void LetGo()
    {
        Three = null;
        if (now is not [{ Phase: not Phase.Ended } held]) return;

        Set(held with { Delta = default, Phase = Phase.Ended });
        Pointer.LetGo(Last);
    }

    static void Set(in Touch touch)
    {
        now.Clear();
        now.Add(touch);
        Last = touch;
    }

    internal static void Clear()
    {
        now.Clear();
        waiting = null;
        Three = null;
        Pointer.Forget();
        KeyFocus.Clear();
        Keyboard.Clear();
    }
}
