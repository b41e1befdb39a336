namespace Varnel.Ostrel.Proto;

/// <summary>Finds what players type. Both kana count as the same, and so do full-width and plain letters.</summary>
public static class TypedText
{
    const int KanaDistance = 'ア' - 'あ', WidthDistance = 'Ａ' - 'A';

    /// <summary>Blanks around the typed part don't count.</summary>
    public static bool Holds(string text, string typed)
    {
        var part = typed.AsSpan().Trim();
        for (var at = 0; at <= text.Length - part.Length; at++)
        {
            var same = 0;
            while (same < part.Length && Fold(text[at + same]) == Fold(part[same])) same++;
            if (same == part.Length) return true;
        }
        return false;
    }

    public static char Fold(char letter) => letter switch
    {
        >= 'ァ' and <= 'ヶ' => (char)(letter - KanaDistance),
        >= '！' and <= '～' => (char)(letter - WidthDistance),
        _ => letter,
    };
}
