namespace Varnel.Ostrel.Home;

/// <summary>A room set's picture in a list. A cell without a set takes no taps.</summary>
public abstract class AbstractPotLayoutCoordItem : Component, IListItem
{
    [FromTemplate] Q7Button button = null!;
    [FromTemplate] Q7RawImage image = null!;

    Func<int, CoordDisplayItem?> getElement = null!;
    CoordDisplayItem? current;

    public void Initilize(Func<int, CoordDisplayItem?> getElement, Action<string> onSelect)
    {
        this.getElement = getElement;
        button.Clicked.Where(_ => current is { CoordId: not "" }).Subscribe(_ => onSelect(current!.CoordId)).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        var before = current;
        current = getElement(index);
        if (current is null) return false;

        UpdateDataInternal(current);
        if (current.ThumbUrl == before?.ThumbUrl && image.Node.Active) return true;

        // The placeholder behind it shows until the picture has come.
        image.Node.Active = false;
        image.SetTextureAsync(current.ThumbUrl, setNativeSize: false);
        return true;
    }

    protected abstract void UpdateDataInternal(CoordDisplayItem item);
}
