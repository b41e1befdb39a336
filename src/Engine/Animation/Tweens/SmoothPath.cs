/*
 * Samples the curve in 10 pieces per point and sums their lengths, so that At can turn a share of
 * the total length into a position. Begin fills both arrays and must come before At.
 */
namespace Engine;

/// <summary>A Catmull-Rom curve, measured so that equal shares are equally long.</summary>
sealed class SmoothPath(Vector3[] points)
{
    const int Samples = 10;

    readonly Vector3[] samples = new Vector3[points.Length * Samples + 1];
    readonly double[] lengths = new double[points.Length * Samples + 1];

    public Vector3? End => points.Length == 0 ? null : points[^1];

    public Vector3 Begin(Vector3 start)
    {
        Vector3[] all = [start, .. points];
        samples[0] = start;
        for (var i = 1; i < samples.Length; i++)
        {
            // Samples 1 to 10 lie on part 0 at shares 0.1 to 1, and sample 11 opens part 1 at 0.1.
            var (part, share) = ((i - 1) / Samples, ((i - 1) % Samples + 1f) / Samples);
            samples[i] = Curve(all[Math.Max(part - 1, 0)], all[part], all[part + 1], all[Math.Min(part + 2, all.Length - 1)], share);
            lengths[i] = lengths[i - 1] + Vector3.Distance(samples[i - 1], samples[i]);
        }
        return start;
    }

    public Vector3 At(double share)
    {
        var along = share * lengths[^1];
        var i = Array.BinarySearch(lengths, along);
        if (i >= 0) return samples[i];

        // A missed search gives the complement of the index of the first greater length. Clamping
        // keeps a piece before it, even for shares outside 0 to 1.
        i = Math.Clamp(~i, 1, samples.Length - 1);
        return Mixing.Vector(samples[i - 1], samples[i], (along - lengths[i - 1]) / (lengths[i] - lengths[i - 1]));
    }

    static Vector3 Curve(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
        0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * (t * t) + (3 * (b - c) + d - a) * (t * t * t));
}
