namespace ContentBuilder.Sounds;

/// <summary>A random number generator that gives the same sequence on every machine and in every build.</summary>
struct Dice(ulong seed)
{
    ulong state = seed;

    /// <summary>An independent generator for each place in a sound, so that a change in one leaves the others alone.</summary>
    public static Dice For(int seed, int part, int note) => new(((ulong)(uint)seed << 40) ^ ((ulong)(uint)part << 24) ^ (uint)note);

    public ulong Next()
    {
        var z = state += 0x9E3779B97F4A7C15;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return z ^ (z >> 31);
    }

    /// <summary>Evenly from -1 to 1.</summary>
    public double Spread() => (Next() >> 11) * (2.0 / (1ul << 53)) - 1;

    /// <summary>Around 0 with a deviation of 1, at most 2.</summary>
    public double Normal()
    {
        while (true)
        {
            var (u, v) = ((Spread() + 1) / 2, Spread());
            var value = Math.Sqrt(-2 * Math.Log(u + 1e-300)) * Math.Cos(Math.PI * v);
            if (Math.Abs(value) <= 2)
                return value;
        }
    }
}
