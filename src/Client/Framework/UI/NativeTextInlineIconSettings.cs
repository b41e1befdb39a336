/*
 * Holds the marks and pictures from which NativeTextInlineIconCalculator.Init builds its table, so
 * the keys of the items must differ and changes made later count only after another Init.
 */
namespace Corvel.UI;

/// <summary>The pictures that texts may hold, and the tags that stand around their keys.</summary>
public sealed class NativeTextInlineIconSettings : Thing
{
    [FromTemplate] string startTag = "";
    [FromTemplate] string endTag = "";
    [FromTemplate] List<Item> items = [];

    public NativeTextInlineIconSettings() { }

    public NativeTextInlineIconSettings(string startTag, string endTag, List<Item> items)
    {
        this.startTag = startTag;
        this.endTag = endTag;
        // The list itself is kept, so what the caller changes in it later shows in Items.
        this.items = items;
    }

    public string StartTag => startTag;
    public string EndTag => endTag;
    public IReadOnlyList<Item> Items => items;

    public sealed class Item
    {
        [FromTemplate] public string Key { get; set; } = "";
        [FromTemplate] public Sprite IconImage { get; set; } = null!;
    }
}
