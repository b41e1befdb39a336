namespace Engine;

/// <summary>
/// Up to three colours in the order of a sprite's weights. Where none is given, the sprite's own stays. Equal sets give the same picture.
/// </summary>
public readonly record struct Recolor(Rgba? First, Rgba? Second = null, Rgba? Third = null);
