/*
 * Holds the rows on show and passes on what the player does to them. Each RecycleLayoutItem reads
 * its data from Source by index and raises the signals here, to which RecycleHandler subscribes.
 */
namespace Varnel.Ostrel.Inventory;

/// <summary>The list of the items to recycle.</summary>
public sealed class RecycleLayout : LayoutGroupScrollRect
{
    [FromTemplate] RecycleLayoutItem rowTemplate = null!;

    public IReadOnlyList<RecycleItemData> Source { get; private set; } = [];
    public Signal<string> Selected { get; } = new();
    public Signal<string> Deleted { get; } = new();
    public Signal<RecycleItemData> AmountChanged { get; } = new();

    public void UpdateSource(IReadOnlyList<RecycleItemData> items)
    {
        // Must come before ForceUpdate, because the rows look up Source while they refresh.
        Source = items;
        LayoutGroup.ForceUpdate(items.Count);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Initialize(0, rowTemplate, row => row.Initialize(this));
    }

    protected override void OnChangeEffectiveScroll(bool effective) => SlideBackUnless(effective);
}
