namespace Engine;

/// <summary>Events in, picture out. The real window and tests stand behind it alike.</summary>
interface IWindow : IDisposable
{
    bool Next(out WindowEvent next);

    /// <summary>The painter for this frame's picture, which <see cref="Show"/> then finishes. Null when nothing can be seen.</summary>
    IPainter? Begin();

    void Show();
}
