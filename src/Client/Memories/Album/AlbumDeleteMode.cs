namespace Varnel.Ostrel.Memories;

/// <summary>Whether photos can be chosen for deletion.</summary>
public enum AlbumDeleteMode { NotOffered = -1, Off, Choosing }
