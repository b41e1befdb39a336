/*
 * Splits a text into plain pieces and icon tags, a tag being the start mark, a known key and the
 * end mark. Init must run first, as it stores the marks and fills the picture table in which
 * SplitText looks up whole tags. ValidateText, GetLengthOnDisplay and GetCharacterIndexesOnDisplay
 * split the text anew at each call and leave the rest to the resulting list.
 */
namespace Corvel.UI;

/// <summary>Finds icon tags in texts. An icon counts as one character.</summary>
public static class NativeTextInlineIconCalculator
{
    static string startTag = "", endTag = "";

    public static bool IsInitialized { get; set; }

    /// <summary>Pictures by whole tag.</summary>
    public static Dictionary<string, Sprite> KeyAndImageDictionary { get; set; } = [];

    public static void Init(NativeTextInlineIconSettings? settings)
    {
        KeyAndImageDictionary = [];
        if (settings == null)
        {
            Log.Note("spriteHolder is null!");
            return;
        }

        startTag = settings.StartTag;
        endTag = settings.EndTag;
        // The marks must be set by now, since GetTagSurroundsText reads them. A key that occurs
        // twice makes Add throw, before IsInitialized is set.
        foreach (var item in settings.Items) KeyAndImageDictionary.Add(GetTagSurroundsText(item.Key), item.IconImage);
        IsInitialized = true;
    }

    public static string GetTagSurroundsText(string keyText) => startTag + keyText + endTag;

    public static string ValidateText(string text) => SplitText(text).ValidateText();

    public static int GetLengthOnDisplay(string text) => SplitText(text).GetLengthOnDisplay();

    public static (char Character, int Index)[] GetCharacterIndexesOnDisplay(string text) => SplitText(text).GetCharacterIndexesOnDisplay();

    public static InlineIconSplitDataList SplitText(string text)
    {
        if (!IsInitialized)
        {
            Log.Write("NativeTextInlineIconCalculator is not Initialized", LogLevel.Warning);
            return new([], "");
        }

        var pieces = new List<InlineIconSplitData>();
        int start = 0, replaced = 0;
        var hasIcons = startTag != "" && endTag != "" && KeyAndImageDictionary.Count > 0;
        while (hasIcons && text.IndexOf(startTag, start, StringComparison.Ordinal) is >= 0 and var tag)
        {
            if (tag > start) AddPlain(tag);
            var inside = start + startTag.Length;
            var end = text.IndexOf(endTag, inside, StringComparison.Ordinal);
            if (end < 0) break;

            var isMark = startTag == endTag;
            var next = isMark ? -1 : text.IndexOf(startTag, inside, StringComparison.Ordinal);
            // A second start mark before the end mark shows that the first opened nothing. With
            // the marks [ and ] and the key a, "[x[a]" gives the plain "[x" and then the icon
            // "[a]".
            if (next >= 0 && next < end)
            {
                AddPlain(next);
                continue;
            }

            var after = end + endTag.Length;
            if (KeyAndImageDictionary.ContainsKey(text[start..after]))
            {
                // start counts in the given text, replaced in the shown one: "x[a]y" puts x at 0
                // and 0, the icon at 1 and 1, and y at 4 and 2.
                pieces.Add(new(text[start..after], true, start, replaced++));
                start = after;
            }
            // The closing mark of an unknown key may open the next tag.
            else AddPlain(isMark ? end : after);
        }
        // Takes what is left, an unclosed tag included. The piece is empty if the text ends with
        // an icon.
        AddPlain(text.Length);
        return new(pieces, text);

        void AddPlain(int until)
        {
            pieces.Add(new(text[start..until], false, start, replaced));
            replaced += until - start;
            start = until;
        }
    }
}
