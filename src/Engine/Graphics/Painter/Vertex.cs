namespace Engine;

/// <summary>A corner of a triangle: its place, its point in the texture (pixels from the top left) and its tint.</summary>
readonly record struct Vertex(Vector2 Place, Vector2 Pixel, Rgba Tint);
