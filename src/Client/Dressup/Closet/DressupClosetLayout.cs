/*
 * Gives new cells their element lookup and tap callback, and passes selection updates on.
 */
namespace Varnel.Ostrel.Dressup;

public sealed class DressupClosetLayout : AbstractClosetLayout<DisplayItem, DressupClosetLayoutItem>
{
    /// <summary>
    /// Cells take it when they are created, so set it before Setup.
    /// </summary>
    public Action<int, string>? OnSelectItem { get; set; }

    public void UpdateSelect()
    {
        foreach (var cell in Cells) cell.UpdateSelect();
    }

    protected override void OnCreateCell(DressupClosetLayoutItem cell) => cell.Initialize(GetElement, OnSelectItem);
}
