/*
 * Checks how NativeTextInlineIconCalculator splits a text at its known icon tags and counts what
 * is displayed. Use must set the tag marks and the keys x and y first, as the calculator keeps
 * them in static state.
 */
namespace Client.Tests.Framework;

using Corvel.UI;
using Engine;

public sealed class InlineIconTests : IDisposable
{
    /// <summary>
    /// Undoes the static set-up, so that tests elsewhere do not meet these icons.
    /// </summary>
    public void Dispose() => NativeTextInlineIconCalculator.IsInitialized = false;

    /// <summary>
    /// A star marks an icon piece. Each icon counts as one character: ab, [x] and cd give 2 + 1 + 2
    /// = 5.
    /// </summary>
    [Theory]
    [InlineData("[", "]", "ab[x]cd", "ab|[x]*|cd", 5)]
    [InlineData("[", "]", "", "", 0)]
    [InlineData("[", "]", "[x][y]", "[x]*|[y]*|", 2)]
    [InlineData("[", "]", "[[x]", "[|[x]*|", 2)]
    [InlineData("[", "]", "a[z]b[x", "a|[z]|b|[x", 7)]
    [InlineData("::", "::", "::z::x::", "::z|::x::*|", 4)]
    public void Only_known_tags_are_icons(string start, string end, string text, string pieces, int length)
    {
        Use(start, end);
        var split = NativeTextInlineIconCalculator.SplitText(text);

        Assert.Equal(pieces, string.Join('|', split.DataList.Select(piece => piece.Text + (piece.IsContainsTag ? "*" : ""))));
        Assert.All(split.DataList, piece => Assert.Equal(piece.Text, text.Substring(piece.StartIndex, piece.Text.Length)));
        Assert.Equal(length, split.GetLengthOnDisplay());
        // Holds because the last piece is plain text, if need be an empty one after a tag.
        Assert.Equal(length, split.DataList[^1].ReplacedStartIndex + split.DataList[^1].Text.Length);
        Assert.Equal(text, NativeTextInlineIconCalculator.ValidateText(text));
    }

    [Fact]
    public void A_tag_shares_the_place_of_what_follows()
    {
        Use("[", "]");

        // The three characters of [x] get index 2, and so does the c after them.
        Assert.Equal(
            [0, 1, 2, 2, 2, 2, 3], NativeTextInlineIconCalculator.GetCharacterIndexesOnDisplay("ab[x]cd").Select(pair => pair.Index));
    }

    static void Use(string start, string end)
    {
        var settings = new NativeTextInlineIconSettings(start, end, [new() { Key = "x" }, new() { Key = "y" }]);
        NativeTextInlineIconCalculator.Init(settings);
    }
}
