/*
 * Offers a text field that counts only while its section is shown. When hidden, Text reads as
 * empty although the input keeps its content.
 */
namespace Varnel.Ostrel.Items;

/// <summary>A part of the name. Emoji aren't taken.</summary>
public sealed class SortingNameFilter : Component
{
    [FromTemplate] Label title = null!;
    [FromTemplate] Q7InputField input = null!;

    public string Text => Node.Active ? input.Text : "";

    public void Setup(ItemFilterType useFilter, string titleText, string text)
    {
        Node.Active = useFilter.HasFlag(ItemFilterType.Name);
        title.Text = titleText;
        input.Text = text;
    }

    public void Reset() => input.Text = "";

    protected override void OnCreate() => input.RefuseEmoji();
}
