namespace Varnel.Ostrel;

/// <summary>The player's Vozi. Between two loads only the total is kept current.</summary>
/// <param name="BonusAddedVozi">The bonus within the change that led here.</param>
public sealed record ChangedVoziInfo(long PaidVozi, long FreeVozi, long TotalVozi, int BonusAddedVozi);
