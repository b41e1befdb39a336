namespace ContentBuilder.Sounds;

/// <summary>Where the energy of a sound lies, in overlapping pieces of 50 ms.</summary>
sealed class Spectrum
{
    public const int Octaves = 8;
    const double LowestOctave = 44;
    const int Frame = Mix.Rate / 20, Step = Frame / 4;
    static readonly Fourier Fourier = new(4096);

    readonly double[] energy = new double[Fourier.Length / 2];
    readonly List<double[]> octaves = [];

    public Spectrum(Mix mix)
    {
        var (real, imaginary) = (new float[Fourier.Length], new float[Fourier.Length]);
        for (var start = Step - Frame; start < mix.Length; start += Step)
        {
            Array.Clear(real);
            Array.Clear(imaginary);
            for (var i = Math.Max(0, -start); i < Math.Min(Frame, mix.Length - start); i++)
            {
                var window = (float)(1 - Math.Cos(2 * Math.PI * (i + 0.5) / Frame));
                real[i] = mix.Left[start + i] * window;
                imaginary[i] = mix.Right[start + i] * window;
            }
            Fourier.Transform(real, imaginary);
            var octave = new double[Octaves];
            for (var i = 1; i < energy.Length; i++)
            {
                // Both channels share one transform; their energies add up here.
                var j = Fourier.Length - i;
                var power = ((double)real[i] * real[i] + (double)imaginary[i] * imaginary[i]
                    + (double)real[j] * real[j] + (double)imaginary[j] * imaginary[j]) / Frame / Frame;
                energy[i] += power;
                if (Math.Log2(Hertz(i) / LowestOctave) is >= 0 and < Octaves and var place)
                    octave[(int)place] += power;
            }
            octaves.Add(octave);
        }
    }

    /// <summary>The energy between two frequencies against the whole, in dB.</summary>
    public double Share(double from, double to) => Decibels(
        energy.Where((_, i) => Hertz(i) >= from && Hertz(i) < to).Sum() / energy.Sum());

    /// <summary>How many dB an octave the spectrum rises from 250 Hz to 4 kHz; an octave has twice the width of the one below.</summary>
    public double Fall => (Share(2828, 5657) - Share(177, 354)) / 4 - 3;

    /// <summary>What an octave stays under for a part of the time, in dB; for 1 its loudest moment.</summary>
    public double Octave(int octave, double time)
    {
        var levels = octaves.Select(frame => frame[octave]).Order().ToArray();
        return Decibels(levels[(int)(time * (levels.Length - 1))]);
    }

    static double Hertz(int place) => (double)place * Mix.Rate / Fourier.Length;

    static double Decibels(double power) => 10 * Math.Log10(power + 1e-12);
}
