namespace Varnel.Ostrel.Avatar;

/// <summary>What care puts on an avatar for a while.</summary>
public enum AvorinDecorationType { Bubble, Dust }
