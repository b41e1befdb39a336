namespace Corvel.UI;

/// <summary>A row or cell of a list. The list moves it about and has it show one element after another.</summary>
public interface IListItem
{
    Box Box { get; }

    /// <summary>Shows an element; false hides the item.</summary>
    bool UpdateData(int index);
}
