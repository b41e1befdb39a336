namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;

/// <summary>Asks before an exchange: the tickets, and the fruit that they take. It stays until the exchange has been made.</summary>
[Screen(SubLayerType.ExchangeEventTicketConfirmLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class ExchangeEventTicketConfirmLayer : AbstractSubLayer
{
    const int MostRows = 5;

    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] ItemInfoRow ticketCell = null!, cellTemplate = null!;
    [FromTemplate] Node cellRoot = null!;
    [FromTemplate] Box bottom = null!, scroll = null!;

    public Observable<Unit> ConfirmButtonObservable => confirmButton.Clicked;

    public void Setup(ItemAmount tickets, IReadOnlyCollection<SelectedItemInfo> fruit, Action<ItemAmount> onSelect)
    {
        Show(ticketCell, tickets);
        cellRoot.RemoveChildren();
        foreach (var kind in fruit) Show(cellTemplate.Clone(cellRoot), new(kind.Master, kind.SelectAmount));
        cellRoot.Children.Last().Find("common_line_dot")!.Active = false;

        // The sheet is as high as its rows need.
        var rows = Math.Min(fruit.Count, MostRows);
        bottom.Grow += new Vector2(0, rows * cellTemplate.Box.Rect.Height - scroll.Rect.Height);

        void Show(ItemInfoRow cell, ItemAmount item)
        {
            cell.Node.Active = true;
            cell.Setup(item.Master, item.Amount, () => onSelect(item));
        }
    }
}
