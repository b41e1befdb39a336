namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;

/// <summary>The acting player's level and energy.</summary>
public sealed partial class Call
{
    /// <summary>
    /// Adds experience, takes the energy that the action costs, and refills it on request or at a new level.
    /// The rewards of new levels are credited; the reply shows them among its visible ones.
    /// </summary>
    public GrowthInfo Grow(int exp, bool refill = false, int energy = 0)
    {
        var growth = Edit<Growth>(Me);
        var (before, energyBefore) = (LevelOf(growth), EnergyOf(growth));
        NeedEnergy(energy);

        growth.SpentEnergy += energy;
        var gain = WithBonuses(exp);
        growth.Exp += gain.TotalExp;
        var rewards = new List<Reward>();
        while (Rules.Of<LevelRules>().NeedOf(growth.Level) is > 0 and var need && growth.Exp >= need)
        {
            growth.Exp -= need;
            growth.Level++;
            refill = true;
            rewards.AddRange(Rules.Of<LevelRules>().RewardsOf(growth.Level));
        }
        if (refill) growth.SpentEnergy = 0;

        return new GrowthInfo
        {
            ChangedLevelInfo = new ChangedLevelInfo
            {
                BeforeInfo = before,
                CurrentInfo = LevelOf(growth),
                Rewards = { Give(Me, rewards, Source.LevelUp) },
            },
            ChangedEnergyInfo = new ChangedEnergyInfo { BeforeEnergy = energyBefore, Energy = EnergyOf(growth) },
            ExpInfo = gain,
        };
    }

    /// <summary>What a deed of so much experience brings the acting player now.</summary>
    public AddExpInfo WithBonuses(int exp) => Gather(Me, new AddExpInfo { BaseExp = exp, TotalExp = exp });

    /// <summary>Refuses unless the acting player has so much energy left.</summary>
    public void NeedEnergy(int energy)
    {
        if (EnergyOf(Get<Growth>(Me)) < energy) throw new Refusal("げんきが足りません。\nペロリンのお世話をして回復しましょう。");
    }

    public LevelInfo LevelOf(Growth growth) =>
        new() { Level = growth.Level, Exp = growth.Exp, NeedExp = Rules.Of<LevelRules>().NeedOf(growth.Level) };

    public int EnergyOf(Growth growth) => Rules.Settings.EnergySetting.Max - growth.SpentEnergy;
}
