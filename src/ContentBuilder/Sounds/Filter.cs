namespace ContentBuilder.Sounds;

enum FilterKind { Low, High, Band }

/// <summary>A filter of 12 dB an octave whose frequency may move; a band leaves its middle as it is.</summary>
sealed record Filter(FilterKind Kind, Curve Frequency, double Q = 0.7071)
{
    const int Step = 32;

    public void Apply(Span<float> samples, double noteLength)
    {
        double low = 0, band = 0, g = 0, k = 1 / Q, a = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            if (i == 0 || Frequency.Moves && i % Step == 0)
            {
                g = Math.Tan(Math.PI * Math.Min(Frequency.At((double)i / Mix.Rate, noteLength), 20000) / Mix.Rate);
                a = 1 / (1 + g * (g + k));
            }
            var input = samples[i] - low;
            var v1 = a * (band + g * input);
            var v2 = low + g * v1;
            band = 2 * v1 - band;
            low = 2 * v2 - low;
            samples[i] = (float)(Kind switch
            {
                FilterKind.Low => v2,
                FilterKind.High => samples[i] - k * v1 - v2,
                _ => k * v1,
            });
        }
    }
}
