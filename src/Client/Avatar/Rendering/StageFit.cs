namespace Varnel.Ostrel.Avatar;

/// <summary>
/// Keeps tall hats and wide tails on a stage: the avatars stand on their floor, but smaller, closer together and further aside than planned,
/// as far as need be. In ordinary clothes they stand exactly as planned.
/// </summary>
/// <param name="Scale">Of the avatars.</param>
/// <param name="Spread">Of their distance from the middle.</param>
/// <param name="Shift">To the right.</param>
public readonly record struct StageFit(float Scale, float Spread, float Shift)
{
    /// <summary>How far ordinary clothes and hair reach to either side of the feet, and above them.</summary>
    const float OrdinarySide = 1.75f, OrdinaryTop = 5.15f;

    /// <summary>What clips add to the sides and the top of an avatar at rest, by leaning and by stretching up.</summary>
    const float Lean = 0.1f, Stretch = 0.2f;

    /// <summary>Whoever wears even more leaves the stage rather than getting lost on it.</summary>
    const float Least = 0.55f;

    public Vector2 Place(Vector2 feet) => feet with { X = feet.X * Spread + Shift };

    /// <param name="figures">Where each stands, its scale, and how far it reaches around its feet at scale 1.</param>
    /// <param name="side">How far the stage reaches to either side of the middle.</param>
    /// <param name="top">How high it is; prizes and cards hang above.</param>
    public static StageFit Of(
        IReadOnlyList<(Vector2 Feet, float Scale, Rect Reach)> figures, float side = float.MaxValue, float top = float.MaxValue)
    {
        var low = Smallest(figures.Where(figure => figure.Reach.Top > OrdinaryTop)
            .Select(figure => (top - figure.Feet.Y) / (figure.Scale * (figure.Reach.Top + Stretch))));
        var left = figures.Select(figure => Edge(-figure.Feet.X, low * figure.Scale, -figure.Reach.Left)).ToList();
        var right = figures.Select(figure => Edge(figure.Feet.X, low * figure.Scale, figure.Reach.Right)).ToList();
        var narrow = Smallest(left.SelectMany(_ => right, (a, b) => (Room: a.Room + b.Room, Width: a.Reach + b.Reach))
            .Where(pair => pair.Width > pair.Room).Select(pair => pair.Room / pair.Width));
        var least = left.Select(edge => narrow * edge.Reach - edge.Room).DefaultIfEmpty().Max();
        var most = right.Select(edge => edge.Room - narrow * edge.Reach).DefaultIfEmpty().Min();
        return new(low * narrow, narrow, least < most ? Math.Clamp(0, least, most) : (least + most) / 2);

        // How far the avatar reaches to this side of the middle, and how far it may.
        (float Reach, float Room) Edge(float x, float scale, float reach)
        {
            if (reach > OrdinarySide) return (x + scale * (reach + Lean), side);

            var edge = x + scale * reach;
            return (edge, Math.Max(edge, side));
        }
    }

    /// <summary>How much further to this side somebody reaches than in ordinary clothes.</summary>
    public static float Beyond(float reach) => Math.Max(0, reach - OrdinarySide);

    static float Smallest(IEnumerable<float> scales) => Math.Max(Least, scales.Append(1).Min());
}
