namespace Varnel.Ostrel.Server.Visits;

/// <param name="RecentHosts">How many of the last rooms a random visit avoids.</param>
/// <param name="ReturnChance">The share of a player's visits that neighbours return. Eager ones return all, shy ones none.</param>
/// <param name="ReturnMinutes">They come within so many minutes.</param>
public sealed record VisitRules(int RecentHosts, double ReturnChance, int ReturnMinutes);
