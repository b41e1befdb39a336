namespace Engine;

static class Easing
{
    /// <summary>The eased progress at the fraction <paramref name="t"/> of the duration.</summary>
    public static double At(Ease ease, double t)
    {
        if (ease == Ease.Linear) return t;

        // Each curve has three forms in a row: in, out, and one half of each.
        var curve = ((int)ease - 1) / 3;
        return (((int)ease - 1) % 3) switch
        {
            0 => In(curve, t),
            1 => 1 - In(curve, 1 - t),
            _ => t < 0.5 ? In(curve, 2 * t) / 2 : 1 - In(curve, 2 - 2 * t) / 2,
        };
    }

    static double In(int curve, double t) => curve switch
    {
        0 => 1 - Math.Cos(t * Math.PI / 2),
        1 => t * t,
        2 => t * t * t,
        3 => t * t * t * t,
        4 => t * t * t * t * t,
        5 => t <= 0 ? 0 : Math.Pow(2, 10 * (t - 1)),
        6 => 1 - Math.Sqrt(1 - t * t),
        7 => t * t * (2.70158 * t - 1.70158),
        _ => t is <= 0 or >= 1 ? t : -Math.Pow(2, 10 * (t - 1)) * Math.Sin((t - 1.075) * 2 * Math.PI / 0.3),
    };
}
