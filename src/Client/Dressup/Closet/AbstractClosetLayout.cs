namespace Varnel.Ostrel.Dressup;

/// <summary>A closet's scrolling grid of cells.</summary>
public abstract class AbstractClosetLayout<TData, TItem> : LayoutGroupScrollRect where TItem : Component, IListItem
{
    [FromTemplate] TItem cellTemplate = null!;

    readonly List<TItem> cells = [];
    IReadOnlyList<TData> source = [];

    /// <summary>Shown while the list is empty.</summary>
    [FromTemplate] public Box? NoItemIcon { get; private set; }

    public new ScrollView ScrollRect => base.ScrollRect;

    protected virtual TItem CellTemplate => cellTemplate;

    /// <summary>All that have been made. Those out of view sleep.</summary>
    protected IReadOnlyList<TItem> Cells => cells;

    public virtual void Setup(IReadOnlyList<TData> source)
    {
        SetSource(source);
        Initialize(source.Count, CellTemplate, cell =>
        {
            OnCreateCell(cell);
            cells.Add(cell);
        });
    }

    public virtual void UpdateSource(IReadOnlyList<TData> source)
    {
        SetSource(source);
        LayoutGroup.ForceUpdate(source.Count);
        ScrollRect.ScrollTo(ScrollRect.Content.Shift.Y);
    }

    protected TData? GetElement(int index) => source.ElementAtOrDefault(index);

    /// <summary>Prepares a new cell before it shows its first element.</summary>
    protected abstract void OnCreateCell(TItem cell);

    protected override void OnChangeEffectiveScroll(bool effective) => SlideBackUnless(effective);

    void SetSource(IReadOnlyList<TData> source)
    {
        this.source = source;
        NoItemIcon?.Active = source.Count == 0;
    }
}
