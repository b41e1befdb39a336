namespace Corvel.UI;

/// <summary>A piece of a text: a whole icon tag, or plain text.</summary>
/// <param name="StartIndex">Where the piece begins in the text.</param>
/// <param name="ReplacedStartIndex">Where it begins when each icon is one character.</param>
public readonly record struct InlineIconSplitData(string Text, bool IsContainsTag, int StartIndex, int ReplacedStartIndex);
