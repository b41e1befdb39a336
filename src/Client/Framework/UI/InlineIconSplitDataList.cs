namespace Corvel.UI;

/// <summary>A text's pieces in their order. Together they are the text.</summary>
public sealed class InlineIconSplitDataList(IReadOnlyList<InlineIconSplitData> dataList, string defaultText)
{
    public IReadOnlyList<InlineIconSplitData> DataList => dataList;
    public string DefaultText => defaultText;

    public string GetReplacedText(string replaceText) =>
        string.Concat(dataList.Select(piece => piece.IsContainsTag ? replaceText : piece.Text));

    public string ValidateText() => string.Concat(dataList.Select(piece => piece.Text));

    public int GetLengthOnDisplay() => dataList.Sum(piece => piece.IsContainsTag ? 1 : piece.Text.Length);

    /// <summary>Each character with its place on display; those of an icon's tag share the next one's.</summary>
    public (char Character, int Index)[] GetCharacterIndexesOnDisplay()
    {
        var indexes = new List<(char, int)>();
        var index = 0;
        foreach (var piece in dataList)
            foreach (var character in piece.Text) indexes.Add((character, piece.IsContainsTag ? index : index++));
        return [.. indexes];
    }
}
