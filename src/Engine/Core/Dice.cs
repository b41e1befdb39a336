namespace Engine;

/// <summary>The one random source of a run.</summary>
public static class Dice
{
    static Random random = new();

    /// <summary>From 0 up to, but without, 1.</summary>
    public static double Value => random.NextDouble();

    public static int Next(int from, int to) => to <= from ? from : random.Next(from, to);

    public static float Next(float from, float to) => from + (to - from) * random.NextSingle();

    internal static void Seed(int seed) => random = new(seed);
}
