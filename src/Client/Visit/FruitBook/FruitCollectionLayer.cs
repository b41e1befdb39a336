namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Proto.Master;

/// <summary>The fruit book: a cell for each tree, and how many of their badges have been made.</summary>
[Screen(SubLayerType.FruitCollection, LayerType.Middle, LayerStyle.Page)]
public sealed class FruitCollectionLayer : AbstractSubLayer
{
    /// <summary>So much of the row above stays in view.</summary>
    const float AutoScrollAdjustY = -60;

    [FromTemplate] Q7Button filterButton = null!;
    [FromTemplate] Label ownerLabel = null!;
    [FromTemplate] Label badgeCountLabel = null!;
    [FromTemplate] Slider progress = null!;
    [FromTemplate] FruitCollectionLayout layout = null!;
    [FromTemplate] Node emptyObject = null!;
    [FromTemplate] Node myBackground = null!;
    [FromTemplate] Node otherBackground = null!;
    [FromTemplate] Node selectModeHint = null!;
    [FromTemplate] Node filterOnObject = null!;

    public Observable<TreeMasterItem> Selected => layout.Selected;
    public Observable<Unit> FilterClicked => filterButton.Clicked;

    protected override bool MutesAvatars => true;

    public void Setup(bool isMy, string? ownerName, bool isSelectMode)
    {
        ownerLabel.Text = isMy ? "集めたバッジ" : $"{ownerName}さんのバッジ";
        myBackground.Active = isMy;
        otherBackground.Active = !isMy;
        selectModeHint.Active = isSelectMode;
    }

    public void UpdateList(IReadOnlyList<FruitItemData> rows, bool isResetScrollPosition)
    {
        layout.UpdateList(rows);
        emptyObject.Active = rows.Count == 0;
        if (isResetScrollPosition) layout.ScrollY = 0;
    }

    public void UpdateCount(int badgeCount, int badgeAllCount, bool isFiltered)
    {
        badgeCountLabel.Text = $"{badgeCount}/<size=66%>{badgeAllCount}</size>";
        progress.Value = (float)badgeCount / Math.Max(1, badgeAllCount);
        filterOnObject.Active = isFiltered;
    }

    public void ScrollTo(int index) => layout.ScrollY = Math.Abs(layout.GetContentY(index)) + AutoScrollAdjustY;

    /// <summary>The cell that shows a row, if it is in view.</summary>
    public Node? GetItem(int index) => layout.Cells.FirstOrDefault(cell => cell.Index == index)?.Node;

    /// <summary>For a guide: the grid stands still and its cells take no taps.</summary>
    public void SetTutorialMode(bool enable) => layout.Lock(enable);
}
