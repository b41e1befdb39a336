namespace Engine;

/// <summary>The file of the preferences was damaged or missing.</summary>
/// <param name="Restored">The second copy has taken its place. Otherwise only what could still be read is there.</param>
/// <param name="KeptAs">Where the damaged file lies now; null if there was none.</param>
public sealed record PrefsDamage(bool Restored, string? KeptAs);
