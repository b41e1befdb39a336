namespace Varnel.Ostrel.Dressup;

public sealed class DressupCoordLayout : AbstractClosetLayout<DisplayCoordItem, DressupCoordLayoutItem>
{
    public Action<string>? OnSelectItem { get; set; }

    protected override void OnCreateCell(DressupCoordLayoutItem cell) => cell.Initialize(GetElement, OnSelectItem);
}
