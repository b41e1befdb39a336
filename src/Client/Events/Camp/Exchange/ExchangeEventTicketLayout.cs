namespace Varnel.Ostrel.Events;

/// <summary>A row for each chosen fruit, and a last one that adds another.</summary>
public sealed class ExchangeEventTicketLayout : LayoutGroupScrollRect
{
    [FromTemplate] ExchangeEventTicketLayoutItem itemTemplate = null!;

    IReadOnlyList<SelectedItemInfo> items = [];

    public void Setup(FruitRowActions actions) =>
        Initialize(elementCount: 1, itemTemplate, row => row.Initialize(index => items.ElementAtOrDefault(index), actions));

    public void UpdateSource(IReadOnlyList<SelectedItemInfo> items)
    {
        this.items = items;
        LayoutGroup.ForceUpdate(items.Count + 1);
    }
}
