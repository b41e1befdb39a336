namespace Varnel.Ostrel.Server.World;

/// <summary>Draws from the world's one random number generator.</summary>
public static class Chance
{
    public static T Pick<T>(this Random random, IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];

    /// <summary>Any that hasn't been used yet, else the one whose last use is the longest ago. The latest use stands last.</summary>
    public static T PickUnused<T>(this Random random, IReadOnlyList<T> choices, List<T> used)
    {
        var shuffled = choices.ToArray();
        random.Shuffle(shuffled);
        return shuffled.MinBy(choice => used.LastIndexOf(choice))!;
    }

    /// <summary>The same, and notes its use: so the choices take turns.</summary>
    public static T PickInTurn<T>(this Random random, IReadOnlyList<T> choices, List<T> used)
    {
        var picked = random.PickUnused(choices, used);
        used.Remove(picked);
        used.Add(picked);
        return picked;
    }

    public static T Pick<T>(this Random random, IReadOnlyList<T> choices, Func<T, double> weight)
    {
        var mark = random.NextDouble() * choices.Sum(weight);
        return choices.FirstOrDefault(choice => (mark -= weight(choice)) < 0, choices[^1]);
    }

    /// <summary>
    /// Several at once. Each place keeps to the weights, and yet nothing comes twice, unless its weight is more than one place's share.
    /// </summary>
    public static IEnumerable<T> PickSeveral<T>(this Random random, IEnumerable<T> choices, int count, Func<T, double> weight)
    {
        var shuffled = choices.ToArray();
        random.Shuffle(shuffled);

        // The choices lie side by side, each as long as its weight, and marks at equal distances pick them.
        var distance = shuffled.Sum(weight) / count;
        var mark = random.NextDouble() * distance;
        foreach (var choice in shuffled)
        {
            for (mark -= weight(choice); mark < 0; mark += distance) yield return choice;
        }
    }
}
