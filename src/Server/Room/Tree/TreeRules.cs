namespace Varnel.Ostrel.Server.Room;

/// <summary>What watering and harvesting bring.</summary>
/// <param name="Waterings">How many bring a fruit.</param>
/// <param name="VoziChance">The share of waterings that also give <paramref name="Vozi"/>.</param>
/// <param name="Sparkle">The Zorido that each watering or harvest leaves on somebody else's tree.</param>
/// <param name="MostSparkle">The most Zorido that a tree holds.</param>
/// <param name="HelpersADay">How many neighbours water a player's tree each day.</param>
public sealed record TreeRules(
    int Waterings, int FruitHours, int OwnersFruit, int FriendsFruit, double VoziChance, int Vozi, int Sparkle, int MostSparkle,
    int FirstHelperSeconds, int HelpersADay);
