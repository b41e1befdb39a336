namespace Engine;

/// <summary>How the phone's picture lies in a window of another shape: as large as fits, in the middle.</summary>
readonly record struct Letterbox(int Width, int Height)
{
    public float Scale => Math.Min((float)Width / Screen.Width, (float)Height / Screen.Height);

    /// <summary>The picture's top left corner. Whole pixels, so that it can be copied there.</summary>
    public Vector2 Corner => new(MathF.Floor((Width - Screen.Width * Scale) / 2), MathF.Floor((Height - Screen.Height * Scale) / 2));

    /// <summary>From the picture's points to pixels, which count down from its top left corner.</summary>
    public Matrix3x2 ToPixels => new(Scale, 0, 0, -Scale, 0, Screen.Height * Scale);

    public Vector2 ToPoint(Vector2 pixel)
    {
        var at = (pixel - Corner) / Scale;
        return at with { Y = Screen.Height - at.Y };
    }

    public Vector2 ToPixel(Vector2 point) => Vector2.Transform(point, ToPixels) + Corner;
}
