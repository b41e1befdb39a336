/*
 * Lays the book's rows out as cells and raises the tree of a tapped one. UpdateList gives the
 * cells a lookup by index instead of a row, so they fetch their data from source when they need
 * it. Locking and shining go through the cells in use at that moment.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Proto.Master;

/// <summary>The grid of the fruit book. Its badges shine all at once, now and then.</summary>
public sealed class FruitCollectionLayout : LayoutGroupScrollRect
{
    static readonly TimeSpan ShineInterval = TimeSpan.FromSeconds(4);

    [FromTemplate] FruitCollectionLayoutItem cellTemplate = null!;

    readonly Signal<TreeMasterItem> selected = new();
    IReadOnlyList<FruitItemData> source = [];

    public Observable<TreeMasterItem> Selected => selected;

    /// <summary>Those in use.</summary>
    public IReadOnlyList<FruitCollectionLayoutItem> Cells => LayoutGroup.Node.Below<FruitCollectionLayoutItem>();

    /// <summary>How far the grid is scrolled. It stays between its ends.</summary>
    public float ScrollY
    {
        get => ScrollRect.Content.Shift.Y;
        // With content 2000 high in a box of 800, a request for 1500 ends at 1200. Content shorter
        // than the box gives an upper end of 0.
        set => ScrollRect.Content.Shift = new(0, Math.Clamp(value, 0, Math.Max(0, ScrollRect.Content.Rect.Height - Box.Rect.Height)));
    }

    public void UpdateList(IReadOnlyList<FruitItemData> rows)
    {
        // Set before the cells are initialised, because their lookup reads this field and not the
        // argument. Cells that are kept thus see the newest list.
        source = rows;
        Initialize(rows.Count, cellTemplate, cell => cell.Initialize(index => source[index], selected.Raise));
        LayoutGroup.ForceUpdate(rows.Count);
    }

    public float GetContentY(int index) => LayoutGroup.GetContentPos(index).Y;

    public void Lock(bool locked)
    {
        // Unlocking restores scrolling only where EffectiveScroll holds.
        ScrollRect.Enabled = !locked && LayoutGroup.EffectiveScroll;
        foreach (var cell in Cells) cell.Button.Enabled = !locked;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // The cells are looked up at each tick, so those that came into use since the last one
        // shine too.
        Observable.Interval(ShineInterval).Subscribe(_ =>
        {
            foreach (var cell in Cells) cell.ShineUi();
        }).AddTo(this);
    }
}
