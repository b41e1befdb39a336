namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>How often avatars need care, and what it brings.</summary>
/// <param name="FirstNeeds">The needs of new avatars, one after another.</param>
/// <param name="FirstCoolingMinutes">How soon the guidance's care is followed by one that the player finds on their own.</param>
/// <param name="Rewards">What each care brings without a presentation.</param>
/// <param name="Present">What the last care of a cycle brings besides.</param>
public sealed record CareRules(
    IReadOnlyList<CareType> FirstNeeds, int CoolingMinutes, int FirstCoolingMinutes, int Exp, IReadOnlyList<Reward> Rewards,
    IReadOnlyList<Reward> Present)
{
    public long Cooling => CoolingMinutes * Time.Minute;
    public long FirstCooling => FirstCoolingMinutes * Time.Minute;
}
