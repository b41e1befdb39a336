namespace Client.Tests.Framework;

using Corvel.UI;
using Engine;

/// <summary>Shows its number, and is as high as the list wants it.</summary>
public sealed class NumberRow : Component, IListItem
{
    [FromTemplate] Label? label;

    public NumberList List { get; set; } = null!;
    public int Index { get; private set; }

    public bool UpdateData(int index)
    {
        Index = index;
        if (List.Heights != null) Box.Grow = Box.Grow with { Y = List.Heights(index) };
        if (label != null) label.Text = List.Texts[index % List.Texts.Length];
        return List.Shows(index);
    }
}
