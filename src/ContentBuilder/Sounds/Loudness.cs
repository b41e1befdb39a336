namespace ContentBuilder.Sounds;

/// <summary>How loud people hear a sound, after ITU-R BS.1770, in dB below full scale.</summary>
sealed class Loudness
{
    const int Step = Mix.Rate / 100;

    /// <summary>The energy of both channels in each hundredth of a second.</summary>
    readonly double[] energy;

    public Loudness(Mix mix)
    {
        energy = new double[(mix.Length + Step - 1) / Step];
        Measure(mix.Left);
        Measure(mix.Right);
    }

    /// <summary>The loudest fifth of a second.</summary>
    public double Loudest => Decibels(Blocks(20, 1).Max());

    /// <summary>The whole, without what is silent or far softer than the rest.</summary>
    public double Gated
    {
        get
        {
            var blocks = Blocks(40, 10).Where(block => Decibels(block) > -70).ToArray();
            if (blocks.Length == 0)
                return double.NegativeInfinity;
            var gate = Decibels(blocks.Average()) - 10;
            return Decibels(blocks.Where(block => Decibels(block) > gate).Average());
        }
    }

    IEnumerable<double> Blocks(int length, int step)
    {
        for (var start = 0; start == 0 || start + length <= energy.Length; start += step)
            yield return energy.Skip(start).Take(length).Sum() / (length * Step);
    }

    static double Decibels(double power) => -0.691 + 10 * Math.Log10(power + 1e-20);

    void Measure(ReadOnlySpan<float> side)
    {
        double a1 = 0, a2 = 0, b1 = 0, b2 = 0;
        for (var i = 0; i < side.Length; i++)
        {
            var shelf = 1.53512486 * side[i] + a1;
            a1 = -2.69169619 * side[i] + 1.69065929 * shelf + a2;
            a2 = 1.19839281 * side[i] - 0.73248077 * shelf;
            var high = shelf + b1;
            b1 = -2 * shelf + 1.99004745 * high + b2;
            b2 = shelf - 0.99007225 * high;
            energy[i / Step] += high * high;
        }
    }
}
