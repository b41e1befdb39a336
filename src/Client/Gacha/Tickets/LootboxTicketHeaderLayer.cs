/*
 * Shows a live ticket count in the header, beside a button whose action the caller supplies.
 * Ordinary tickets also get a balloon that counts down to the next end. Exclusive and breach
 * tickets get their own picture instead, and may show a plus where ordinary ones show the detail
 * mark. All setups but the tutorial's go through Follow, which stores the action and subscribes to
 * the count.
 */
namespace Varnel.Ostrel.Gacha;

/// <summary>Counts one kind of ticket.</summary>
[Screen(SubLayerType.LootboxTicketHeader, LayerType.Middle, LayerStyle.Header, Overlap = true)]
public sealed class LootboxTicketHeaderLayer : LendingHeader
{
    [FromTemplate] Q7Image itemImage = null!;
    [FromTemplate] Label ticketExpireLabel = null!;
    [FromTemplate] Label ticketCountLabel = null!;
    [FromTemplate] Q7Button ticketButton = null!;
    [FromTemplate] Node ticketBalloon = null!;
    [FromTemplate] Node detailButtonImage = null!;
    [FromTemplate] Node plusButtonImage = null!;

    Action? onSelect;

    /// <summary>The balloon's text during a ticket's last day; null before and after it.</summary>
    public static string? ExpiryText(TimeSpan left) => left switch
    {
        _ when left < TimeSpan.Zero || left > TimeSpan.FromDays(1) => null,
        { Days: >= 1 } => Left(left.Days, "日"),
        { Hours: >= 1 } => Left(left.Hours, "時間"),
        { Minutes: >= 1 } => Left(left.Minutes, "分"),
        _ => "<color=ticket-time>まもなく</color>",
    };

    /// <summary>For ordinary gacha tickets.</summary>
    /// <param name="ticketExpire">When the next of them ends.</param>
    public void Setup(
        bool tutorial, ReadOnlyReactiveProperty<int> ticketCount, ReadOnlyReactiveProperty<long> ticketExpire, Action onSelect)
    {
        SetButtonEnable(!tutorial);
        // The tutorial follows nothing: the count, the marks and the balloon stay as the template
        // has them.
        if (tutorial) return;

        Follow(ticketCount, onSelect, canBuy: false);
        // The minute tick is needed because the remaining time shrinks even while neither the
        // count nor the end changes.
        Observable.Merge(
            ticketCount.AsUnitObservable(), ticketExpire.AsUnitObservable(), TimeUtility.GetMinuteUpdateObservable().AsUnitObservable())
            .Subscribe(_ => UpdateExpire(ticketCount.CurrentValue, ticketExpire.CurrentValue)).AddTo(this);
    }

    public void SetupForExclusiveTicket(string itemId, ReadOnlyReactiveProperty<int> ticketCount, bool isEnabledExecGacha, Action onSelect)
    {
        // Counts as an open shop, so the plus shows. The action is the caller's either way.
        SetupForBreachTicket(itemId, ticketCount, isShopOpen: true, onSelect);
        // Hides the button altogether, whereas SetButtonEnable only stops it from reacting.
        ticketButton.Node.Active = isEnabledExecGacha;
    }

    public void SetupForBreachTicket(string itemId, ReadOnlyReactiveProperty<int> ticketCount, bool isShopOpen, Action onSelect)
    {
        itemImage.ShowTicket(itemId);
        Follow(ticketCount, onSelect, canBuy: isShopOpen);
    }

    public void SetButtonEnable(bool enable) => ticketButton.Interactable = enable;

    protected override Task OnOpen()
    {
        // The action is read at the tap, so it may be set after opening or replaced without a new
        // subscription.
        ticketButton.Clicked.Subscribe(_ => onSelect?.Invoke()).AddTo(this);
        return base.OnOpen();
    }

    static string Left(int value, string unit) =>
        $"<color=ticket-text>あと</color><color=ticket-time>{value}</color><color=ticket-text>{unit}</color>";

    /// <summary>
    /// Adds a subscription to the count with each call and leaves earlier ones running until the
    /// layer goes.
    /// </summary>
    void Follow(Observable<int> ticketCount, Action select, bool canBuy)
    {
        onSelect = select;
        plusButtonImage.Active = canBuy;
        detailButtonImage.Active = !canBuy;
        ticketCount.Subscribe(count => ticketCountLabel.Text = $"{count}").AddTo(this);
    }

    void UpdateExpire(int count, long expire)
    {
        // Only the largest unit is shown: 5 hours 59 minutes left reads as 5 hours, and 40 seconds
        // as "まもなく". Without tickets the end is ignored, and a null text hides the balloon.
        var text = count == 0 ? null : ExpiryText(TimeUtility.ServerTimeToUtcDateTime(expire) - TimeUtility.CurrentUtc);
        ticketBalloon.Active = text != null;
        ticketExpireLabel.Text = text ?? "";
    }
}
