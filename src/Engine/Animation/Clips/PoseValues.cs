namespace Engine;

/// <summary>The values sampled from a pose, indexed by the slots that the <see cref="Puppet"/> gave the fields.</summary>
sealed class PoseValues
{
    public bool[] Written = [];
    public double[] Numbers = [];
    public Thing?[] Things = [];

    public void Fit(int count)
    {
        if (count <= Written.Length) return;

        count = Math.Max(count, 2 * Written.Length);
        Array.Resize(ref Written, count);
        Array.Resize(ref Numbers, count);
        Array.Resize(ref Things, count);
    }

    public void Clear() => Array.Clear(Written);
}
