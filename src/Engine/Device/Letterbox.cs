namespace Engine;

/// <summary>How the phone's picture lies in a window of another shape: as large as fits, in the middle.</summary>
readonly record struct Letterbox(int Width, int Height)
{
    public float Scale => Math.Min((float)Width / Screen.Width, (float)Height / Screen.Height);

    float Left => (Width - Screen.Width * Scale) / 2;
    float Above => (Height - Screen.Height * Scale) / 2;

    /// <summary>From the picture's points to the window's pixels, y going down there.</summary>
    public Matrix3x2 ToPixels => new(Scale, 0, 0, -Scale, Left, Above + Screen.Height * Scale);

    public Vector2 ToPoint(Vector2 pixel) => new((pixel.X - Left) / Scale, Screen.Height - (pixel.Y - Above) / Scale);
}
