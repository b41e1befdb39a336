/*
 * Fills one row from the list's source. Initialize subscribes the buttons once, while UpdateData
 * can run again for another index; the button handlers therefore read the data field at the click
 * and act on the entry shown at that moment.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;

/// <summary>One row of the history.</summary>
public sealed class ItemHistoryLayoutItem : Component, IListItem
{
    [FromTemplate] CommonItem item = null!;
    [FromTemplate] Label timeAndName = null!;
    [FromTemplate] Label title = null!;
    [FromTemplate] Label description = null!;

    /// <summary>A higher description is cut, until the player asks for all of it.</summary>
    [FromTemplate] float textHeightSize = 91;
    [FromTemplate] Q7Button textExpandButton = null!;
    [FromTemplate] Q7Button profileButton = null!;
    [FromTemplate] PlayerPlate party = null!;

    ItemHistoryLayout list = null!;
    ItemHistoryData data = null!;

    public void Initialize(ItemHistoryLayout list)
    {
        this.list = list;
        // UserInfo can't be null here, as UpdateData shows this button only for entries that have
        // one.
        profileButton.Clicked.Subscribe(_ => list.ProfileTapped.Raise(data.UserInfo!.Mycode)).AddTo(this);
        textExpandButton.Clicked.Subscribe(_ =>
        {
            description.Text = data.SubTitle;
            textExpandButton.Node.Active = false;
        }).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        data = list.Source[index];
        title.Text = data.Title;
        timeAndName.Text = data.Time.FormatTimeYYYYMD_HHMM();
        description.SetTextLimitLengthByHeight(data.SubTitle, textHeightSize);
        // The label holds a different text only if it was cut, so a short description gets no
        // button. Filling the row again also cuts a text that was expanded.
        textExpandButton.Node.Active = description.Text != data.SubTitle;

        // Types from CurrencyVozi to FunctionRatioChangeItem, both included, show no count; others
        // get a label such as "x3" for a Qty of 3.
        var isCounted = data.ItemMst.Type is < ItemType.CurrencyVozi or > ItemType.FunctionRatioChangeItem;
        item.Setup(data.ItemMst, _ => list.ItemTapped.Raise(data), Size.X128);
        item.SetOptions(isCounted ? ItemShow.InnerLabel | ItemShow.Background | ItemShow.HavingCount : ItemShow.Background);
        if (isCounted) item.SetLabels($"x{data.Qty}");

        profileButton.Node.Active = data.UserInfo != null;
        if (data.UserInfo != null) party.Show(data.UserInfo);
        return true;
    }
}
