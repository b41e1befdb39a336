namespace Varnel.Ostrel.Server.World;

/// <summary>The saved world was damaged or missing when the server started.</summary>
/// <param name="Restored">The second copy has taken its place. Otherwise a new world has begun.</param>
/// <param name="KeptAs">Where the damaged file lies now; null if there was none.</param>
public sealed record StoreDamage(bool Restored, string? KeptAs);
