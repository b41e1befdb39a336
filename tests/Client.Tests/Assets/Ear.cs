namespace Client.Tests.Assets;

/// <summary>Hears what the loudspeakers would play next.</summary>
static class Ear
{
    const int Rate = 48000;

    public static float[] Hear(double seconds)
    {
        var both = new float[(int)(seconds * Rate) * 2];
        Engine.Audio.Mix(both);
        return both;
    }

    /// <summary>The mean loudness, 0 for silence.</summary>
    public static double Loudness(double seconds) => Math.Sqrt(Hear(seconds).Average(value => (double)value * value));
}
