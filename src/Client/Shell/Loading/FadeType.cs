namespace Varnel.Ostrel;

/// <summary>The pattern in which a cover comes or goes.</summary>
public enum FadeType { None, In, Out }
