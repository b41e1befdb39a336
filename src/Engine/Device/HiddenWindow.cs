namespace Engine;

/// <summary>Stands for the window where there is no display. It takes events from tests and paints only when asked to.</summary>
sealed class HiddenWindow : IWindow
{
    readonly Queue<WindowEvent> events = [];
    readonly Film film = new();
    GpuSurface? surface;

    /// <summary>Whether each frame is painted, and finished before the next begins.</summary>
    public bool Paints { get; set; }

    /// <summary>How many frames looked different from the one before.</summary>
    public int Painted { get; private set; }

    public void Send(in WindowEvent next) => events.Enqueue(next);

    public bool Next(out WindowEvent next)
    {
        if (!events.TryDequeue(out next)) return false;

        if (next.Kind is WindowEventKind.Focus or WindowEventKind.Blur) IsAway = next.Kind == WindowEventKind.Blur;
        return true;
    }

    public bool IsAway { get; private set; }

    public bool IsMinimised { get; set; }

    public void Raise()
    {
        IsMinimised = false;
        if (!IsAway) return;

        IsAway = false;
        Send(new(WindowEventKind.Focus));
    }

    /// <summary>What a desktop would have shown, the latest last.</summary>
    public List<(string Title, string Text, Action Clicked)> Notices { get; } = [];

    public bool TryNotify(string title, string text, Action clicked)
    {
        Notices.Add((title, text, clicked));
        return true;
    }

    public IPainter? Begin() => Paints ? film.Begin() : null;

    public void Show()
    {
        if (film.Develop(anyway: surface is null, out var changes) is not { } picture) return;

        Painted++;
        surface ??= new(Screen.Width, Screen.Height);
        surface.Paint(picture, new(1, 0, 0, -1, 0, Screen.Height), changes.Parts, Color.Black);
        Gpu.Finish();
    }

    public void PaintOnce()
    {
        var painted = Paints;
        Paints = true;
        Painting.Frame();
        Paints = painted;
    }

    /// <summary>What a display would show now.</summary>
    public Texture Look()
    {
        PaintOnce();
        return new(Screen.Width, Screen.Height, surface!.Texture.Read());
    }

    public string Clipboard { get; set; } = "";

    public bool HasBrowser { get; set; } = true;

    public bool Browse(string address) => HasBrowser;

    /// <summary>Has the next frame painted as a whole.</summary>
    public void Forget()
    {
        surface?.Texture.Free();
        surface = null;
    }

    /// <summary>Whether the system's text input is open.</summary>
    public bool Typing { get; private set; }

    public void StartTyping(Rect line, float caret) => Typing = true;

    public void StopTyping() => Typing = false;

    public void Dispose() => surface?.Texture.Free();
}
