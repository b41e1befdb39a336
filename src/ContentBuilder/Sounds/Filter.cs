namespace ContentBuilder.Sounds;

enum FilterKind { Low, High, Band }

/// <summary>A filter of 12 dB an octave whose frequency may move; a band leaves its middle as it is.</summary>
sealed record Filter(FilterKind Kind, Curve Frequency, double Q = 0.7071)
{
    const int Step = 32;

    public void Apply(Span<float> samples, double noteLength)
    {
        // How much of the input, of the band and of the low part leaves the filter.
        var (straight, middle, deep) = Kind switch
        {
            FilterKind.Low => (0, 0, 1),
            FilterKind.High => (1, -1 / Q, -1),
            _ => (0, 1 / Q, 0.0),
        };
        double low = 0, band = 0, a1 = 0, a2 = 0, a3 = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            if (i == 0 || Frequency.Moves && i % Step == 0)
            {
                var g = Math.Tan(Math.PI * Math.Min(Frequency.At((double)i / Mix.Rate, noteLength), 20000) / Mix.Rate);
                a1 = 1 / (1 + g * (g + 1 / Q));
                (a2, a3) = (g * a1, g * g * a1);
            }
            var input = samples[i] - low;
            var newBand = a1 * band + a2 * input;
            var newLow = low + a2 * band + a3 * input;
            samples[i] = (float)(straight * samples[i] + middle * newBand + deep * newLow);
            band = 2 * newBand - band;
            low = 2 * newLow - low;
        }
    }
}
