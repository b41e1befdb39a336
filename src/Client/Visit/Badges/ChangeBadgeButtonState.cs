namespace Varnel.Ostrel.Visit;

/// <summary>The button that puts a badge on the profile: it ignores taps, it is grey, or it works.</summary>
public enum ChangeBadgeButtonState { Disable, Grayout, Active }
