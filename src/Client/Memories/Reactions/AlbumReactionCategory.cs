namespace Varnel.Ostrel.Memories;

/// <summary>The two histories: reactions to the player's photos, and those that the player gave.</summary>
public enum AlbumReactionCategory { MyPhoto, MyReaction }
