/*
 * Builds a row for each option by copying a template row, and reports the key of the row that is
 * tapped. Setup fills the sheet, with the title and the description only where they have a text. A
 * tap leaves the sheet open and the mark where it was.
 */
namespace Varnel.Ostrel;

/// <summary>Options in a sheet from below, the present one marked. Whoever asks closes it.</summary>
[Screen(SubLayerType.DropDownMenuLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class DropDownMenuLayer : AbstractSubLayer
{
    [FromTemplate] Node listParent = null!;

    /// <summary>A row, with a label "text" and a mark "off/on".</summary>
    [FromTemplate] Q7Button listItem = null!;
    [FromTemplate] Node titleRow = null!;
    [FromTemplate] Label titleText = null!;
    [FromTemplate] Node descriptionRow = null!;
    [FromTemplate] Label descriptionText = null!;
    [FromTemplate] Color selectedColor;

    Action<int>? onSelect;

    /// <summary>
    /// The nulls hide both the title and the description row.
    /// </summary>
    public void Setup(int selectedIndex, IEnumerable<KeyValuePair<int, string>> options, Action<int>? onSelect) =>
        Setup(selectedIndex, options, null, null, onSelect);

    public void Setup(int selectedIndex, IEnumerable<KeyValuePair<int, string>> options, string? title, string? description,
        Action<int>? onSelect)
    {
        this.onSelect = onSelect;
        ShowRow(titleRow, titleText, title);
        ShowRow(descriptionRow, descriptionText, description);
        // The template row is only there to be copied, so it must not show among the options.
        listItem.Node.Active = false;
        // Rows are added to those already there, so Setup is meant to run once per sheet. They
        // follow the order of the options.
        foreach (var (index, text) in options) CreateButton(index, selectedIndex, text);
    }

    void CreateButton(int index, int selectedIndex, string text)
    {
        var row = listItem.Spawn(listParent);
        var label = row.Node.Find("text")!.Get<Label>()!;
        label.Text = text;
        // The index is the option's key, not its place. With the keys 10 and 20 and a
        // selectedIndex of 20, the second row is marked, and a tap on the first reports 10. If no
        // key matches, no row is marked.
        if (index == selectedIndex) label.Color = selectedColor;
        row.Node.Find("off/on")!.Active = index == selectedIndex;
        // The subscription is tied to the row, not to the layer, so it ends with its row.
        row.Clicked.Subscribe(_ => onSelect?.Invoke(index)).AddTo(row);
    }

    static void ShowRow(Node row, Label label, string? text)
    {
        row.Active = !string.IsNullOrEmpty(text);
        label.Text = text ?? "";
    }
}
