namespace Engine;

/// <summary>
/// What becomes of a text too long for its area: it goes on outside, ends at the last character that fits, or ends in "…".
/// </summary>
public enum Overflow { Spill, Cut, Dots }
