namespace Varnel.Ostrel.Server.Player;

/// <summary>Which versions of the client may play, and whether anybody may.</summary>
public sealed record ClientRules(string MinimumVersion, string CurrentVersion, string ReviewVersion, bool Maintenance);
