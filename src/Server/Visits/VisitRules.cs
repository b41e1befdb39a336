namespace Varnel.Ostrel.Server.Visits;

/// <summary>Where random visits lead, and which visits neighbours return.</summary>
/// <param name="RecentHosts">How many of the last hosts a random visit avoids.</param>
/// <param name="RecentRooms">Of how many of them it also avoids the furnishing.</param>
/// <param name="ReturnChance">The share of a player's visits that neighbours return. Eager ones return all, shy ones none.</param>
/// <param name="ReturnMinutes">They come within so many minutes.</param>
public sealed record VisitRules(int RecentHosts, int RecentRooms, double ReturnChance, int ReturnMinutes);
