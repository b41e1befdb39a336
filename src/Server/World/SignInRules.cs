namespace Varnel.Ostrel.Server.World;

/// <summary>How long tokens last.</summary>
public sealed record SignInRules(int AccessMinutes, int RefreshDays);
