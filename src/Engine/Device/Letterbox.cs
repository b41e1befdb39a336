namespace Engine;

/// <summary>How the phone's picture lies in a window of another shape: as large as fits, in the middle.</summary>
readonly record struct Letterbox(int Width, int Height)
{
    public float Scale => Math.Min((float)Width / Screen.Width, (float)Height / Screen.Height);

    /// <summary>The picture's top left corner. Whole pixels, so that it can be copied there.</summary>
    public Vector2 Corner => new(MathF.Floor((Width - Size.X) / 2), MathF.Floor((Height - Size.Y) / 2));

    /// <summary>
    /// The pixels whose middle lies in the picture. One more would be a bright line below popups: pages reach beyond the picture, but their
    /// dimming doesn't.
    /// </summary>
    public Vector2 Size => new(MathF.Ceiling(Screen.Width * Scale - 0.5f), MathF.Ceiling(Screen.Height * Scale - 0.5f));

    public bool HasSides => Size.X < Width || Size.Y < Height;

    /// <summary>From the picture's points to pixels, which count down from its top left corner.</summary>
    public Matrix3x2 ToPixels => new(Scale, 0, 0, -Scale, 0, Screen.Height * Scale);

    public Vector2 ToPoint(Vector2 pixel)
    {
        var at = (pixel - Corner) / Scale;
        return at with { Y = Screen.Height - at.Y };
    }

    public Vector2 ToPixel(Vector2 point) => Vector2.Transform(point, ToPixels) + Corner;
}
