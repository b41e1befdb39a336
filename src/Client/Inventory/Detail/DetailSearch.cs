namespace Varnel.Ostrel.Inventory;

/// <summary>The places where the detail offers to search for its item.</summary>
[Flags]
public enum DetailSearch
{
    None = 1,
    Note = 2,
    Album = 4,
    All = Note | Album,
}
