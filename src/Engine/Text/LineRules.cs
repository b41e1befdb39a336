/*
 * Sorts characters by what they demand of a line, and decides from two neighbours' rules whether a
 * line may end between them. Of yields the rule of one character; MayBreak takes the rules before
 * and after the gap.
 */
namespace Engine;

using System.Buffers;
using System.Globalization;
using System.Text;

/// <summary>Where Japanese lines may break.</summary>
static class LineRules
{
    static readonly SearchValues<char> notFirst = SearchValues.Create(
        "!%),.:;?]}¢°’”‥…′″‰℃‐–―〜～、。，．・：；？！゛゜ヽヾゝゞ々〻ー゠）〕］｝〉》」』】〙〗〟｠»％￠♪♡♥"
        + "ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶㇰㇱㇲㇳㇴㇵㇶㇷㇸㇹㇺㇻㇼㇽㇾㇿ｡｣､･ｰﾞﾟｧｨｩｪｫｬｭｮｯ");

    static readonly SearchValues<char> notLast = SearchValues.Create("#$([{£¥‘“«№〒（〔［｛〈《「『【〘〖〝｟￥＄￡＃｢");

    public static LineRule Of(Rune rune)
    {
        int c = rune.Value;
        if (c == '\n') return LineRule.Break;

        var category = Rune.GetUnicodeCategory(rune);
        // The no-break space 0xA0 is left out here and ends up as Word, so it holds "10" and "km"
        // together.
        if (category is UnicodeCategory.SpaceSeparator && c != 0xA0 || c == '\t') return LineRule.Space;
        if (category is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark
                or UnicodeCategory.Format or UnicodeCategory.Control
            || c is >= 0x1F3FB and <= 0x1F3FF) return LineRule.Mark;

        var rule = c < 0x2010 || c is '’' or TextInput.Hidden ? LineRule.Word : LineRule.None;
        // Characters beyond 16 bits would be cut short by the casts below and could match a wrong
        // entry.
        if (!rune.IsBmp) return rule;
        if (notFirst.Contains((char)c)) rule |= LineRule.NotFirst;
        if (notLast.Contains((char)c)) rule |= LineRule.NotLast;
        return rule;
    }

    public static bool MayBreak(LineRule before, LineRule after)
    {
        if ((after & (LineRule.Mark | LineRule.Space | LineRule.NotFirst)) != 0) return false;
        if ((before & LineRule.Space) != 0) return true;

        // Two Latin letters share Word and stay together; a letter and a kanji don't, so a line
        // may break there.
        return (before & LineRule.NotLast) == 0 && (before & after & LineRule.Word) == 0;
    }
}
