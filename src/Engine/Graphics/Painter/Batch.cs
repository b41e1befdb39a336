namespace Engine;

/// <summary>One draw call of a recorded picture. Two are equal when they paint the same.</summary>
record struct Batch(BatchKind Kind, int First, int Count, Texture? Texture = null, int TextureVersion = 0, Paint Paint = default,
    Matrix3x2 At = default, Rect Area = default, float Radius = 0, TextLayout? Text = null, Color Tint = default)
{
    /// <summary>The square of the smallest scale at which pixels are shown.</summary>
    public float Scale;
}
