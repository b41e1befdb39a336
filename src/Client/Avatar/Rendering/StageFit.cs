namespace Varnel.Ostrel.Avatar;

/// <summary>
/// Keeps avatars on a stage with all that they wear and hold, be it wide or tall: they stand on their floor, but smaller, closer together
/// and further aside than planned, as far as need be.
/// </summary>
/// <param name="Scale">Of the avatars and of their distance from the middle.</param>
/// <param name="Shift">To the right.</param>
public readonly record struct StageFit(float Scale, float Shift)
{
    /// <summary>What clips add to the sides and the top of an avatar at rest, by leaning and by stretching up.</summary>
    const float Lean = 0.35f, Stretch = 0.2f;

    /// <summary>Whoever wears even more leaves the stage rather than getting lost on it.</summary>
    const float Least = 0.55f;

    public static readonly StageFit Planned = new(1, 0);

    public Vector2 Place(Vector2 feet) => feet with { X = feet.X * Scale + Shift };

    /// <param name="figures">Where each stands, its scale, and how far it reaches around its feet at scale 1.</param>
    /// <param name="side">How far the stage reaches to either side of the middle.</param>
    /// <param name="top">How high it is; prizes and cards hang above.</param>
    public static StageFit Of(IReadOnlyList<(Vector2 Feet, float Scale, Rect Reach)> figures, float side, float top)
    {
        if (figures.Count == 0) return Planned;

        var left = figures.Min(figure => figure.Feet.X + figure.Scale * (figure.Reach.Left - Lean));
        var right = figures.Max(figure => figure.Feet.X + figure.Scale * (figure.Reach.Right + Lean));
        var height = figures.Min(figure => (top - figure.Feet.Y) / (figure.Scale * (figure.Reach.Top + Stretch)));
        var scale = Math.Clamp(Math.Min(2 * side / (right - left), height), Least, 1);
        var (least, most) = (-side - scale * left, side - scale * right);
        return new(scale, least < most ? Math.Clamp(0, least, most) : (least + most) / 2);
    }
}
