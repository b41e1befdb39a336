namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>An attached item in its frame of wish or offer. In the editors it can also stand for the next item to add.</summary>
public sealed class PeloraNoteItemCell : ItemCell
{
    [FromTemplate] Node iconObject = null!, emptyObject = null!;
    [FromTemplate] Q7Button addIconButton = null!;
    [FromTemplate] ItemExchangeFrame exchangeFrame = null!;

    public Observable<Unit> AddIconObservable => addIconButton.Clicked;

    public void Setup(ClientItemMst item, Action<string>? onSelect) =>
        Setup(item.Id, item.Category, item.Rarity, item.Attributes, setNativeSize: false, onSelect);

    public void SetActiveItemExchangeFrame(PeloraNoteExchangeItemType type) => exchangeFrame.Setup(type);

    public void SetEnableThumbnailDisplay(bool show)
    {
        iconObject.Active = show;
        emptyObject.Active = !show;
    }
}
