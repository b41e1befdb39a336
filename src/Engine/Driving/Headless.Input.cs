namespace Engine;

public sealed partial class Headless
{
    /// <summary>Taps the middle of what has this name or shows this text, the topmost first. Throws when nothing does.</summary>
    public void Tap(string what) =>
        Tap(Find(what)?.Center ?? throw new InvalidOperationException($"Nothing to tap is called or says '{what}'"));

    public void Tap(Vector2 point)
    {
        Send(WindowEventKind.Press, point);
        Step();
        Send(WindowEventKind.Release, point);
        Step();
    }

    public void Hold(Vector2 point, double seconds)
    {
        Send(WindowEventKind.Press, point);
        Run(seconds);
        Send(WindowEventKind.Release, point);
        Step();
    }

    /// <summary>Holds three fingers down, as the right button does.</summary>
    public void HoldThree(Vector2 point, double seconds)
    {
        Send(WindowEventKind.PressThree, point);
        Run(seconds);
        Send(WindowEventKind.ReleaseThree, point);
        Step();
    }

    /// <summary>Moves a finger from one point to another and lets go where it stands still.</summary>
    public void Drag(Vector2 from, Vector2 to, double seconds = 0.5)
    {
        Send(WindowEventKind.Press, from);
        Step();
        var steps = Math.Max(2, (int)(seconds / Frame));
        for (var i = 1; i <= steps; i++)
        {
            Send(WindowEventKind.Move, Vector2.Lerp(from, to, i / (float)steps));
            Step();
        }
        Run(0.1);
        Send(WindowEventKind.Release, to);
        Step();
    }

    /// <summary>Moves a finger and lets go in full swing.</summary>
    public void Flick(Vector2 from, Vector2 to)
    {
        Send(WindowEventKind.Press, from);
        Step();
        for (var i = 1; i <= 4; i++)
        {
            Send(WindowEventKind.Move, Vector2.Lerp(from, to, i / 4f));
            Step();
        }
        Send(WindowEventKind.Release, to);
        Step();
    }

    /// <summary>Turns the wheel over a point; positive is away from the player, so lists go up.</summary>
    public void Wheel(float notches, Vector2? point = null, bool sideways = false)
    {
        var kind = sideways ? WindowEventKind.WheelSideways : WindowEventKind.Wheel;
        window.Send(new(kind, point ?? new(Screen.Width / 2f, Screen.Height / 2f), notches));
        Step();
    }

    /// <summary>Types a text into the field that has the keyboard.</summary>
    public void Type(string text)
    {
        window.Send(new(WindowEventKind.Text, Text: text));
        Step();
    }

    /// <summary>Presses a key such as "Enter", "Left" or "Ctrl+A".</summary>
    public void Press(string key)
    {
        window.Send(new(WindowEventKind.Key, Text: key));
        Step();
    }

    /// <summary>What an input method does while a word is being composed, with its marked part.</summary>
    public void Compose(string text, int start = 0, int length = 0)
    {
        window.Send(new(WindowEventKind.Composition, Text: text, Start: start, Length: length));
        Step();
    }

    /// <summary>The window loses the focus, or gets it back.</summary>
    public void Focus(bool focused)
    {
        window.Send(new(focused ? WindowEventKind.Focus : WindowEventKind.Blur));
        Step();
    }

    /// <summary>The player puts the window away, or back onto the screen.</summary>
    public void Minimise(bool minimised)
    {
        window.IsMinimised = minimised;
        Focus(!minimised);
    }

    /// <summary>Presses the window's close button.</summary>
    public void Close()
    {
        window.Send(new(WindowEventKind.Quit));
        Step();
    }

    /// <summary>Where something with this name or text is seen, or null. <see cref="Sight.Of(string)"/> explains the forms.</summary>
    public Rect? Find(string what) => Sight.Of(what).Select(seen => (Rect?)seen.Area).FirstOrDefault();

    internal void Send(WindowEventKind kind, Vector2 point) => window.Send(new(kind, point));
}
