namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto.PeloraNote;

/// <summary>The categories, to write in or to read.</summary>
[Screen(SubLayerType.PeloraNoteCategoryLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class PeloraNoteCategoryLayer : AbstractSubLayer
{
    [FromTemplate] Label description = null!;
    [FromTemplate] PeloraNoteCategoryButton itemTemplate = null!;

    /// <summary>Ends as cancelled if the sheet closes without a choice.</summary>
    public Task<CategoryInfo> ChooseAsync(string instruction, IEnumerable<CategoryInfo> categories, CategoryInfo? selected)
    {
        description.Text = instruction;
        var buttons = itemTemplate.Repeat(categories);
        foreach (var (button, category) in buttons) button.Show(category, isSelected: category.CategoryId == selected?.CategoryId);
        return FirstTapAsync(buttons.Select(entry => entry.Widget.Clicked.Select(_ => entry.Value)));
    }
}
