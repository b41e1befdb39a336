/*
 * Fills a button from a category: its name, the look of a selected one, and an icon found by the
 * category's id in the template's list.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto.PeloraNote;

/// <summary>A category to choose. One for which the template has no picture keeps the button's own.</summary>
public sealed class PeloraNoteCategoryButton : Q7Button
{
    [FromTemplate] Label label = null!;
    [FromTemplate] Image icon = null!;
    [FromTemplate] Node selectedMark = null!;
    [FromTemplate] Color selectedColor;
    [FromTemplate] List<Picture> pictures = [];

    public void Show(CategoryInfo category, bool isSelected)
    {
        label.Text = category.CategoryName;
        // Only the selected colour is ever set, so other buttons keep the template's; the mark is
        // set in both cases.
        if (isSelected) label.Color = selectedColor;
        selectedMark.Active = isSelected;
        // The first picture with the id wins.
        if (pictures.Find(picture => picture.Category == category.CategoryId) is { } found) icon.Sprite = found.Sprite;
    }

    sealed class Picture
    {
        [FromTemplate] public int Category { get; init; }
        [FromTemplate] public Sprite Sprite { get; init; } = null!;
    }
}
