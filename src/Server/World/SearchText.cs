namespace Varnel.Ostrel.Server.World;

/// <summary>
/// Compares texts as players type them. Capitals, full-width letters and the two kana count as the same, and blanks around a word
/// don't count.
/// </summary>
static class SearchText
{
    const int KanaDistance = 'ア' - 'あ', WidthDistance = 'Ａ' - 'A';

    public static bool Holds(string text, string part) => Fold(text).Contains(Fold(part.Trim()), StringComparison.Ordinal);

    public static string Fold(string text) => string.Concat(text.Select(letter => char.ToUpperInvariant(letter switch
    {
        >= 'ァ' and <= 'ヶ' => (char)(letter - KanaDistance),
        >= '！' and <= '～' => (char)(letter - WidthDistance),
        _ => letter,
    })));
}
