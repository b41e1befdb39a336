/*
 * Fills a list cell from a lookup by index and reports a tap with the id of the set that the cell
 * shows at that moment.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;

/// <summary>A room set's picture in a list.</summary>
public abstract class AbstractPotLayoutCoordItem : Component, IListItem
{
    [FromTemplate] Q7Button button = null!;
    [FromTemplate] Q7RawImage image = null!;

    Func<int, DisplayCoordItem?> getElement = null!;
    DisplayCoordItem? current;

    public void Initilize(Func<int, DisplayCoordItem?> getElement, Action<string> onSelect)
    {
        this.getElement = getElement;
        // Reads the current set only when tapped, so this one subscription stays right after the
        // cell moves to another index.
        button.Clicked.Subscribe(_ => onSelect(current!.coordId)).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        var before = current;
        current = getElement(index);
        if (current is null) return false;

        UpdateDataInternal(current);
        // The same picture isn't loaded again, which spares a flicker when only a tick or a delete
        // mark changes. An image that is still inactive is requested anew.
        if (current.coordThumbUrl == before?.coordThumbUrl && image.Node.Active) return true;

        // The placeholder behind it shows until the picture has come.
        image.Node.Active = false;
        image.SetTextureAsync(current.coordThumbUrl, setNativeSize: false);
        return true;
    }

    protected abstract void UpdateDataInternal(DisplayCoordItem item);
}
