/*
 * Shows one entry of a shared list of sales and purchases. Initialize subscribes the buttons, and
 * UpdateData then points the row at an entry. The handlers read the sale field at the time of the
 * tap, so a row can take another entry without new subscriptions.
 */
namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>A sale or a purchase, with the other party.</summary>
public sealed class FleaMarketItemHistorySaleItem : Component, IListItem
{
    [FromTemplate] Q7Button bgButton = null!, profileButton = null!;
    [FromTemplate] Label timeAndName = null!, titleText = null!, priceText = null!;
    [FromTemplate] RewardItem rewardItem = null!;
    [FromTemplate] PlayerPlate party = null!;

    IReadOnlyList<FleaMarketSaleItemHistoryData> source = [];
    FleaMarketSaleItemHistoryData sale = null!;

    public void Initialize(FleaMarketItemHistoryLayout list, IReadOnlyList<FleaMarketSaleItemHistoryData> source)
    {
        this.source = source;
        bgButton.Clicked.Where(_ => sale.ItemMst is not null).Subscribe(_ => list.ItemTapped.Raise(sale)).AddTo(this);
        rewardItem.SetButtonAction(() => list.ItemTapped.Raise(sale));
        // UserInfo may be null, but UpdateData hides this button for such an entry.
        profileButton.Clicked.Subscribe(_ => list.ProfileTapped.Raise(sale.UserInfo!.Mycode)).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        if (index >= source.Count) return false;

        sale = source[index];
        titleText.Text = sale.ItemMst?.Name ?? "";
        timeAndName.Text = sale.Time.FormatTimeYYYYMD_HHMM();
        priceText.Text = $"{sale.Price.ToGrouped()} zu";
        rewardItem.Node.Active = sale.ItemMst is not null;
        rewardItem.Setup(sale.ItemMst, IconSize.S);
        // Types from CurrencyVozi to FunctionRatioChangeItem, both included, get no amount here.
        // Neither does a missing item, since a null type matches neither comparison.
        if (sale.ItemMst?.Type is < ItemType.CurrencyVozi or > ItemType.FunctionRatioChangeItem) rewardItem.SetAmount(sale.Qty);

        profileButton.Node.Active = sale.UserInfo is not null;
        if (sale.UserInfo is { } user) party.Show(user);
        return true;
    }
}
