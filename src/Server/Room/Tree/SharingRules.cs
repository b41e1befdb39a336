namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>When avatars carry fruit to others, and what they bring back.</summary>
/// <param name="UnlockFruit">How much fruit a player must hold for it to begin.</param>
/// <param name="BonusChance">The share of trips that also bring <paramref name="Bonus"/>.</param>
public sealed record SharingRules(int UnlockFruit, int TripMinutes, double AnonymousChance, double BonusChance, IReadOnlyList<Reward> Bonus)
{
    public long Trip => TripMinutes * Time.Minute;
}
