namespace Varnel.Ostrel.Server.Player;

/// <summary>How long tokens last.</summary>
public sealed record SignInRules(int AccessMinutes, int RefreshDays);
