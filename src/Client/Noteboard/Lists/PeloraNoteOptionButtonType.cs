namespace Varnel.Ostrel.Noteboard;

/// <summary>Which entries of a list have an option button.</summary>
public enum PeloraNoteOptionButtonType { Node, ShowAll, OtherOnly }
