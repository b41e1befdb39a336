namespace Varnel.Ostrel.Friends;

/// <summary>Whether a row shows a player or divides the list.</summary>
public enum LayoutType { User, Header }
