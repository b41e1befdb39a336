namespace Engine;

/// <summary>Tints all that cameras paint; overlay canvases keep their colours. Of several, the one enabled last shines.</summary>
public sealed class GlobalLight : Component
{
    static readonly List<GlobalLight> enabled = [];

    [FromTemplate] public Color Color { get; set; } = Color.White;

    /// <summary>What falls on the drawable that is being painted.</summary>
    internal static Color Falling { get; set; } = Color.White;

    internal static Color Shining => enabled.Count == 0 ? Color.White : enabled[^1].Color.Fade(1);

    internal override void Switched(bool on)
    {
        if (on) enabled.Add(this);
        else enabled.Remove(this);
    }
}
