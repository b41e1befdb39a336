namespace Engine;

/// <summary>What a character asks of the line around it.</summary>
[Flags]
enum LineRule : byte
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
    /// <summary>Hiragana or a comma. Other letters behind it mostly begin a phrase.</summary>
    Ending = 64,
}
