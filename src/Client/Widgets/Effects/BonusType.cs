namespace Varnel.Ostrel;

/// <summary>Why a gain is larger than usual.</summary>
[Flags]
public enum BonusType { None = 1, Common = 2, BivarsTour = 4 }
