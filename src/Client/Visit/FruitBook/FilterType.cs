namespace Varnel.Ostrel.Visit;

/// <summary>Which trees the fruit book lists, by their badge.</summary>
public enum FilterType { All, BadgeNotHave, BadgeCreatable, BadgePossession }
