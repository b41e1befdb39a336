namespace Varnel.Ostrel.Dressup;

/// <summary>The picture of a saved outfit, with a delete mark or a check box where the list has them.</summary>
public sealed class DressupCoordLayoutItem : Component, IListItem
{
    [FromTemplate] Q7Button selectButton = null!;
    [FromTemplate] Q7RawImage coordIcon = null!;
    [FromTemplate] Node deleteMark = null!;
    [FromTemplate] ToggledGraphic checkBoxToggle = null!;

    /// <summary>Stands in for a picture that hasn't come.</summary>
    [FromTemplate] Node placeholder = null!;

    Func<int, DisplayCoordItem?> getElement = null!;
    DisplayCoordItem? currentItem;

    public void Initialize(Func<int, DisplayCoordItem?> getElement, Action<string>? onSelectCoord)
    {
        this.getElement = getElement;
        selectButton.Clicked.Subscribe(_ => onSelectCoord?.Invoke(currentItem!.coordId)).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        if (getElement(index) is not { } item) return false;

        if (item.coordThumbUrl != currentItem?.coordThumbUrl || placeholder.Active) ShowPicture(item.coordThumbUrl);
        currentItem = item;
        deleteMark.Active = item.deleteMode;
        checkBoxToggle.Node.Active = item.selectMode;
        checkBoxToggle.Set(item.isSelected);
        return true;
    }

    void ShowPicture(string url)
    {
        placeholder.Active = true;
        coordIcon.SetTextureAsync(url, setNativeSize: false, () => placeholder.Active = false);
    }
}
