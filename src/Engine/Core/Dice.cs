namespace Engine;

/// <summary>The one random number generator of a run.</summary>
public static class Dice
{
    static Random random = new();

    /// <summary>From 0 inclusive to 1 exclusive.</summary>
    public static double Value => random.NextDouble();

    public static int Next(int from, int to) => to <= from ? from : random.Next(from, to);

    public static float Next(float from, float to) => from + (to - from) * random.NextSingle();

    /// <summary>One of the choices, each as likely as its weight. The first when all weigh nothing, null when there is none.</summary>
    public static T? Pick<T>(IReadOnlyList<T> choices, Func<T, long> weight) where T : class
    {
        var drawn = choices.Sum(weight) is > 0 and var total ? random.NextInt64(total) : 0;
        return choices.FirstOrDefault(choice => (drawn -= weight(choice)) < 0) ?? choices.FirstOrDefault();
    }

    internal static void Seed(int seed) => random = new(seed);
}
