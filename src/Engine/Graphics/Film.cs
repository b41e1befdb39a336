namespace Engine;

/// <summary>Tells whether a picture differs from the one shown before it.</summary>
sealed class Film
{
    PaintList next = new(), shown = new();

    public PaintList Begin()
    {
        next.Begin(new(0, 0, Screen.Width, Screen.Height));
        return next;
    }

    /// <summary>The picture to be painted, or null if it shows already.</summary>
    public PaintList? Develop(bool anyway)
    {
        if (!anyway && next.SameAs(shown)) return null;

        (next, shown) = (shown, next);
        return shown;
    }
}
