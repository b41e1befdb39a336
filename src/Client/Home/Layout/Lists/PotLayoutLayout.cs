namespace Varnel.Ostrel.Home;

/// <summary>The layout editor's grid of items.</summary>
public sealed class PotLayoutLayout : LayoutGroupScrollRect
{
    [FromTemplate] PotLayoutLayoutItem cellTemplate = null!;

    readonly List<PotLayoutLayoutItem> cells = [];
    IReadOnlyList<LayoutDisplayItem> source = [];

    public void Setup(PotLayoutSceneModel model, Action<string> onSelectItem) => Initialize(0, cellTemplate, cell =>
    {
        cell.Initilize(model, onSelectItem, index => source.ElementAtOrDefault(index));
        cells.Add(cell);
    });

    public void UpdateSource(IReadOnlyList<LayoutDisplayItem> items)
    {
        source = items;
        LayoutGroup.ForceUpdate(items.Count);
    }

    /// <summary>Costs the same for any length: items out of view get their marks when they come.</summary>
    public void UpdateSelect()
    {
        foreach (var cell in cells) cell.UpdateSelect();
    }

    protected override void OnChangeEffectiveScroll(bool effective) => SlideBackUnless(effective);
}
