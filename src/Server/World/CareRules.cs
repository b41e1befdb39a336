namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;

/// <summary>How often avatars need care, and what it brings.</summary>
/// <param name="FirstNeeds">The needs of new avatars, one after another.</param>
public sealed record CareRules(IReadOnlyList<CareType> FirstNeeds, int CoolingMinutes, int Exp, IReadOnlyList<Reward> Rewards)
{
    public long Cooling => CoolingMinutes * Time.Minute;
}
