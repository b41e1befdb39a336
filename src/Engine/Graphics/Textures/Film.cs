namespace Engine;

/// <summary>Detects whether a frame differs from the one shown before it.</summary>
sealed class Film
{
    PaintList next = new(), shown = new();

    public PaintList Begin()
    {
        next.Begin(new(0, 0, Screen.Width, Screen.Height));
        return next;
    }

    /// <summary>The picture to be painted and where it changed, or null if it shows already.</summary>
    public PaintList? Develop(bool anyway, out Damage changes)
    {
        changes = next.ChangesFrom(anyway ? null : shown);
        if (changes.IsEmpty) return null;

        (next, shown) = (shown, next);
        return shown;
    }
}
