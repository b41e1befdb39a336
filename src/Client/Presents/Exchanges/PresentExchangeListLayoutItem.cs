/*
 * Draws one row of the exchange list and reports its taps through the list's signals. Initialize
 * subscribes once, and UpdateData then fills the row from the list's Source by index.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;

/// <summary>An exchange's partner, status and time left.</summary>
public sealed class PresentExchangeListLayoutItem : Component, IListItem
{
    [FromTemplate] PlayerPlate partner = null!;
    [FromTemplate] Image statusBg = null!;
    [FromTemplate] Label status = null!;
    [FromTemplate] Label date = null!;
    [FromTemplate] Color calmColor;
    [FromTemplate] Color urgentColor;
    [FromTemplate] Q7Button profileButton = null!;
    [FromTemplate] Q7Button openButton = null!;

    PresentExchangeListLayout list = null!;
    /// <summary>
    /// Starts blank, so that a minute tick before the first UpdateData finds something to read.
    /// </summary>
    ExchangeSummary exchange = new();

    public void Initialize(PresentExchangeListLayout list)
    {
        this.list = list;
        // Reads the exchange at the tap, so a row that has been given another index reports the
        // one it shows now.
        profileButton.Clicked.Subscribe(_ => list.ProfileTapped.Raise(exchange.PeerUserInfo.Mycode)).AddTo(this);
        openButton.Clicked.Subscribe(_ => list.Opened.Raise(exchange.ExchangeId)).AddTo(this);
        TimeUtility.GetMinuteUpdateObservable().Subscribe(_ => UpdateTime()).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        exchange = list.Source[index];
        partner.Show(new FriendUserInfo(exchange.PeerUserInfo));
        status.Text = exchange.Status.StatusText();
        statusBg.Color = exchange.Status.StatusColor();
        UpdateTime();
        return true;
    }

    void UpdateTime()
    {
        var left = TimeUtility.ServerTimeToUtcDateTime(exchange.LimitTime) - TimeUtility.CurrentUtc;
        // Exactly 60 minutes left is still calm, 59 is urgent, and so is a deadline that has
        // passed, as its hours are negative.
        date.Color = left.TotalHours >= 1 ? calmColor : urgentColor;
        date.Text = TimeExtention.FormatTimeExchange(exchange.LimitTime);
    }
}
