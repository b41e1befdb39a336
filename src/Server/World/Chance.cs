namespace Varnel.Ostrel.Server.World;

/// <summary>Draws from the world's one random number generator.</summary>
public static class Chance
{
    public static T Pick<T>(this Random random, IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];

    public static T Pick<T>(this Random random, IReadOnlyList<T> choices, Func<T, double> weight)
    {
        var mark = random.NextDouble() * choices.Sum(weight);
        return choices.FirstOrDefault(choice => (mark -= weight(choice)) < 0, choices[^1]);
    }
}
