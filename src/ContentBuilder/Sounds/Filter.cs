namespace ContentBuilder.Sounds;

enum FilterKind { Low, High, Band }

/// <summary>A filter of 12 dB an octave whose frequency may move; a band-pass has unity gain at its centre.</summary>
sealed record Filter(FilterKind Kind, Curve Frequency, double Q = 0.7071)
{
    const int Step = 32;

    public void Apply(Span<float> samples, double noteLength)
    {
        double band = 0, low = 0;
        Response response = default;
        for (var i = 0; i < samples.Length; i++)
        {
            if (i == 0 || Frequency.Moves && i % Step == 0)
                response = At(Frequency.At((double)i / Mix.Rate, noteLength));
            var input = (double)samples[i];
            samples[i] = (float)(response.Input * input + response.Band * band + response.Low * low);
            (band, low) = (response.BandToBand * band - response.Cross * low + response.Cross * input,
                response.Cross * band + response.LowToLow * low + (1 - response.LowToLow) * input);
        }
    }

    /// <summary>The coefficients: what a sample and the filter's two state variables add to its output and to its next state.</summary>
    readonly record struct Response(double Input, double Band, double Low, double BandToBand, double Cross, double LowToLow);

    Response At(double frequency)
    {
        var g = Math.Tan(Math.PI * Math.Min(frequency, 20000) / Mix.Rate);
        var a = 1 / (1 + g * (g + 1 / Q));
        var (b, c) = (g * a, g * g * a);
        var output = Kind switch
        {
            FilterKind.Low => (c, b, 1 - c),
            FilterKind.High => (1 - b / Q - c, -a / Q - b, b / Q - 1 + c),
            _ => (b / Q, a / Q, -b / Q),
        };
        return new(output.Item1, output.Item2, output.Item3, 2 * a - 1, 2 * b, 1 - 2 * c);
    }
}
