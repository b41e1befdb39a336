namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;

/// <summary>How much experience each level needs, and what reaching it brings.</summary>
/// <param name="TreeExp">What one watering or one harvest earns.</param>
/// <param name="Special">The levels that bring something else than each other one does.</param>
public sealed record LevelRules(
    int Top, int FirstNeed, int NeedGrowth, int TreeExp, IReadOnlyList<Reward> EachLevel,
    IReadOnlyDictionary<int, IReadOnlyList<Reward>> Special)
{
    /// <summary>The experience from this level to the next; 0 at the top.</summary>
    public int NeedOf(int level) => level < Top ? FirstNeed + NeedGrowth * (level - 1) : 0;

    public IEnumerable<Reward> RewardsOf(int level) => Special.GetValueOrDefault(level, EachLevel);
}
