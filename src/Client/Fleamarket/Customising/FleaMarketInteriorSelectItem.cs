/*
 * Shows one entry of a list by way of two callbacks given to Initialize, which has to run before
 * UpdateData. The cell keeps its current index and asks for the picture and the frame again at
 * each update.
 */
namespace Varnel.Ostrel.Fleamarket;

/// <summary>One interior's picture. An interior without one has no cell.</summary>
public sealed class FleaMarketInteriorSelectItem : Component, IListItem
{
    [FromTemplate] Q7Button button = null!;
    [FromTemplate] Q7RawImage rawImage = null!;
    [FromTemplate] Node selectFrame = null!;

    Func<int, (string Url, bool IsSelected)> getData = null!;
    int index;

    public void Initialize(Func<int, (string Url, bool IsSelected)> getData, Action<int> onSelect)
    {
        this.getData = getData;
        // The index is read at the tap, not at subscription, so one subscription serves whichever
        // entry the cell then shows.
        button.Clicked.Subscribe(_ => onSelect(index)).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        this.index = index;
        var (url, isSelected) = getData(index);
        rawImage.SetTextureAsync(url, setNativeSize: false);
        selectFrame.Active = isSelected;
        return url != "";
    }
}
