namespace Varnel.Ostrel.Server.World;

/// <summary>Which versions of the client may play.</summary>
public sealed record ClientRules(string MinimumVersion, string CurrentVersion, string ReviewVersion);
