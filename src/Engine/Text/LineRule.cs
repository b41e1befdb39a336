namespace Engine;

/// <summary>What a character asks of the line around it.</summary>
[Flags]
enum LineRule : ushort
{
    None = 0,
    NotFirst = 1,
    NotLast = 2,
    /// <summary>Part of a word: no break between two of these.</summary>
    Word = 4,
    /// <summary>Hangs out of a full line unseen.</summary>
    Space = 8,
    /// <summary>Belongs to the character before it.</summary>
    Mark = 16,
    Break = 32,
}
