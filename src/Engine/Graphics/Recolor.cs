namespace Engine;

/// <summary>Up to three colours for the drawing's key greys, in the order of its weight maps. Equal pairs give the same picture.</summary>
public readonly record struct Recolor(Rgba? First, Rgba? Second = null, Rgba? Third = null)
{
    public bool IsNone => First is null && Second is null && Third is null;
}
