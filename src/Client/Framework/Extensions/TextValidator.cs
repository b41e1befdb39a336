namespace Varnel.Ostrel;

using System.Globalization;

/// <summary>Knows the characters that the game can't show.</summary>
public static class TextValidator
{
    /// <summary>Scripts and symbols without pictures in the font.</summary>
    static readonly (char First, char Last)[] excluded =
    [
        ('\u0E00', '\u0E7F'),  // Thai
        ('\u0C80', '\u0CFF'),  // Kannada
        ('\u0530', '\u058F'),  // Armenian
        ('\u10A0', '\u10FF'),  // Georgian
        ('\u0B00', '\u0B7F'),  // Oriya
        ('\u1400', '\u167F'),  // Canadian syllables
        ('\u18B0', '\u18FF'),  // more of them
        ('\u13A0', '\u13FF'),  // Cherokee
        ('\u23F8', '\u23FA'),  // pause, stop and record
        ('\u25FD', '\u25FE'),  // small squares
    ];

    static readonly UnicodeCategory[] excludedCategories =
        [UnicodeCategory.NonSpacingMark, UnicodeCategory.Surrogate, UnicodeCategory.PrivateUse, UnicodeCategory.OtherSymbol];

    const string Permitted = "♪☆♡";

    /// <summary>Puts back the last valid text whenever emoji come in.</summary>
    public static void RefuseEmoji(this TextInput input)
    {
        var valid = input.Text;
        input.Changed.Subscribe(text =>
        {
            if (ContainsEmoji(text)) input.Text = valid;
            else valid = text;
        }).AddTo(input);
    }

    /// <summary>Whether a text that a player types holds emoji or anything else that can't be shown.</summary>
    public static bool ContainsEmoji(string text)
    {
        foreach (var character in text)
        {
            if (Array.Exists(excluded, range => character >= range.First && character <= range.Last)) return true;
            if (!Permitted.Contains(character) && excludedCategories.Contains(char.GetUnicodeCategory(character))) return true;
        }
        return false;
    }
}
