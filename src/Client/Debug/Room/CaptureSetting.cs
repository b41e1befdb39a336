namespace Varnel.Ostrel.Develop;

/// <param name="All">The whole scene rather than the avatars alone.</param>
/// <param name="Single">A still rather than a sequence.</param>
public readonly record struct CaptureSetting(bool All, bool Single, int Fps);
