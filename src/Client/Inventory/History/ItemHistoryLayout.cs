namespace Varnel.Ostrel.Inventory;

/// <summary>The history's rows, each as high as its texts need.</summary>
public sealed class ItemHistoryLayout : LayoutGroupScrollRect
{
    [FromTemplate] ItemHistoryLayoutItem rowTemplate = null!;

    public IReadOnlyList<ItemHistoryData> Source { get; private set; } = [];
    public Signal<ItemHistoryData> ItemTapped { get; } = new();

    /// <summary>Raised with the other player's code.</summary>
    public Signal<string> ProfileTapped { get; } = new();

    public void UpdateSource(IReadOnlyList<ItemHistoryData> rows, bool fromTop)
    {
        Source = rows;
        if (fromTop)
        {
            // Forgets the heights of the rows before.
            LayoutGroup.ForceUpdate(0);
            ScrollRect.Velocity = Vector2.Zero;
            ScrollRect.Normalized = new(0, 1);
        }
        LayoutGroup.ForceUpdate(rows.Count);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Initialize(0, rowTemplate, row => row.Initialize(this));
    }

    protected override void OnChangeEffectiveScroll(bool effective) => SlideBackUnless(effective);
}
