namespace Engine;

/// <summary>The keyframes of one animated value.</summary>
public sealed class ClipCurve
{
    double[]? times, values, slopes;

    /// <summary>
    /// Node and field, such as "b_ALB.angles.z", "left_down/b_Frame.active" or, for the animator's own node, ".position.x".
    /// </summary>
    [FromTemplate] public string Of { get; internal set; } = "";

    /// <summary>For asset fields the value is an index into <see cref="Assets"/>.</summary>
    [FromTemplate] public ClipKey[] Keys { get; internal set; } = [];

    [FromTemplate] public Thing[] Assets { get; internal set; } = [];

    /// <summary>Interpolates smoothly through the keys, without overshooting the neighbouring ones.</summary>
    internal double At(double time)
    {
        if (slopes == null) Prepare();

        var next = After(time);
        if (next == 0) return values!.Length == 0 ? 0 : values[0];
        if (next == times!.Length) return values![^1];

        double width = times[next] - times[next - 1], t = (time - times[next - 1]) / width, left = 1 - t;
        return left * left * ((1 + 2 * t) * values![next - 1] + t * width * slopes![next - 1])
            + t * t * ((3 - 2 * t) * values[next] - left * width * slopes[next]);
    }

    /// <summary>The last key's value.</summary>
    internal double JumpAt(double time)
    {
        if (slopes == null) Prepare();

        return values!.Length == 0 ? 0 : values[Math.Max(After(time) - 1, 0)];
    }

    internal Thing? AssetAt(double time) => (int)JumpAt(time) is var i && (uint)i < (uint)Assets.Length ? Assets[i] : null;

    /// <summary>The first key later than a time.</summary>
    int After(double time)
    {
        int from = 0, to = times!.Length;
        while (from < to)
        {
            var middle = (from + to) / 2;
            if (times[middle] > time) to = middle;
            else from = middle + 1;
        }
        return from;
    }

    void Prepare()
    {
        var keys = Keys.OrderBy(key => key.Time).ToArray();
        times = [.. keys.Select(key => key.Time)];
        values = [.. keys.Select(key => key.Value)];
        var all = new double[keys.Length];
        for (var i = 1; i < keys.Length - 1; i++) all[i] = Slope(keys[i - 1], keys[i], keys[i], keys[i + 1]);

        // A curve that ends on its first value loops without slowing down.
        if (keys.Length > 1 && Closes(keys[^1].Value - keys[0].Value)) all[0] = all[^1] = Slope(keys[^2], keys[^1], keys[0], keys[1]);
        slopes = all;
    }

    bool Closes(double change) => change == 0 || change % 360 == 0 && Of.Contains(".angles", StringComparison.OrdinalIgnoreCase);

    static double Slope(in ClipKey a, in ClipKey b, in ClipKey c, in ClipKey d)
    {
        double before = b.Time - a.Time, after = d.Time - c.Time;
        if (before == 0 || after == 0) return 0;

        double rise = (b.Value - a.Value) / before, next = (d.Value - c.Value) / after;
        return rise * next <= 0 ? 0 : 3 * (before + after) / ((2 * after + before) / rise + (after + 2 * before) / next);
    }
}
