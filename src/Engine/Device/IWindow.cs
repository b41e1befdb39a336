namespace Engine;

/// <summary>Events in, picture out. The real window and tests stand behind it alike.</summary>
interface IWindow : IDisposable
{
    bool Next(out WindowEvent next);

    /// <summary>The painter for this frame's picture, which <see cref="Show"/> then finishes. Null when nothing can be seen.</summary>
    IPainter? Begin();

    void Show();

    string Clipboard { get; set; }

    /// <summary>Has another program show a web page. False if there is none.</summary>
    bool Browse(string address);

    /// <summary>Opens the system's text input. The line and the caret in it tell an input method where to show its candidates.</summary>
    void StartTyping(Rect line, float caret);

    /// <summary>Ends text input; a composition is lost without an event.</summary>
    void StopTyping();

    /// <summary>Minimised or without the focus.</summary>
    bool IsAway { get; }

    bool IsMinimised { get; }

    /// <summary>Brings it to the front, with the focus.</summary>
    void Raise();

    /// <summary>Has the desktop tell the player something; false where it can't.</summary>
    bool TryNotify(string title, string text, Action clicked);
}
