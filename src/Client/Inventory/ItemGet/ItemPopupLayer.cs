namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>Shows one item under a title, such as a gift that has been received.</summary>
[Screen(SubLayerType.ItemPopupLayer, LayerType.Front, LayerStyle.Popup)]
public sealed class ItemPopupLayer : AbstractSubLayer
{
    [FromTemplate] Node bgItem = null!;
    [FromTemplate] Node bgCoin = null!;
    [FromTemplate] Label titleText = null!;
    [FromTemplate] ItemCard card = null!;

    Action? onFinish;

    /// <param name="onFinish">Called as the popup begins to close.</param>
    public void Setup(string title, UserItemData item, Action? onFinish)
    {
        this.onFinish = onFinish;
        titleText.Text = title;
        var master = item.Master!;
        var count = master.ToDetailCountString(item.Amount, includeName: false);
        // "50ziv" says what it is, but "1枚" needs the ticket's name beside it.
        var countIsName = master.IsCountedOutsideInventory() && !master.Type.IsFunctionTicket();
        card.Show(master, countIsName ? count : master.Name, countIsName ? "" : count, isNew: false);
        bgCoin.Active = master.Category == ItemCategory.CurrencyVozi;
        bgItem.Active = !bgCoin.Active;
    }

    protected override Task OnOpen()
    {
        PlaySe(SeType.Popup.ToName());
        return base.OnOpen();
    }

    protected override Task OnClose(bool force)
    {
        onFinish?.Invoke();
        return base.OnClose(force);
    }
}
