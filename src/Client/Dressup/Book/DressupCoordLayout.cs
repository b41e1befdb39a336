namespace Varnel.Ostrel.Dressup;

public sealed class DressupCoordLayout : AbstractClosetLayout<DisplayCoordItem, DressupCoordLayoutItem>
{
    /// <summary>How the book is filled. Its groups have a button of their own for that.</summary>
    [FromTemplate] public Node NoCoordHint { get; private set; } = null!;

    public Action<string>? OnSelectItem { get; set; }

    protected override void OnCreateCell(DressupCoordLayoutItem cell) => cell.Initialize(GetElement, OnSelectItem);
}
