namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;

/// <summary>Asks before an exchange: the tickets, and the fruit that they take. It stays until the exchange has been made.</summary>
[Screen(SubLayerType.ExchangeEventTicketConfirmLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class ExchangeEventTicketConfirmLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button closeButton = null!, confirmButton = null!;
    [FromTemplate] ItemInfoRow ticketCell = null!, cellTemplate = null!;
    [FromTemplate] Node cellRoot = null!;

    public Observable<Unit> ConfirmButtonObservable => confirmButton.Clicked;

    public void Setup(ItemAmount tickets, IEnumerable<SelectedItemInfo> fruit, Action<ItemAmount> onSelect)
    {
        Show(ticketCell, tickets);
        cellRoot.RemoveChildren();
        foreach (var kind in fruit) Show(cellTemplate.Clone(cellRoot), new(kind.Master, kind.SelectAmount));
        cellRoot.Children.Last().Find("common_line_dot")!.Active = false;

        void Show(ItemInfoRow cell, ItemAmount item)
        {
            cell.Node.Active = true;
            cell.Setup(item.Master, item.Amount, () => onSelect(item));
        }
    }

    protected override void OnCreate() => closeButton.Clicked.Subscribe(_ => Close()).AddTo(this);
}
