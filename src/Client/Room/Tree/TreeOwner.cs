namespace Varnel.Ostrel.Room;

/// <summary>Whose tree the player looks at.</summary>
public enum TreeOwner { Myself, Friend, Other }
