/*
 * Holds the breach tickets and the sale that offers them, as last told by the server. Update
 * copies a reply and clears the outdated mark, while SetDirty and Reset set it again.
 */
namespace Varnel.Ostrel.Gacha;

public sealed class UserBreachTicketModel : IUserBreachTicketModel
{
    bool isOutdated = true;

    /// <summary>Whether to ask the server again. Also true after a sale has ended, since the next one may have begun.</summary>
    public bool Dirty => isOutdated || (ShopEndTime > 0 && !CanBuyTicket);
    public BreachTicketInfo TicketInfo { get; private set; } = new();
    public string TicketId { get; private set; } = "";
    public string Scheme { get; private set; } = "";
    public long ShopEndTime { get; private set; }

    public int TicketCount => TicketInfo.Quantity.CurrentValue;
    /// <summary>
    /// An end time of 0 means that no sale is known.
    /// </summary>
    public bool CanBuyTicket => ShopEndTime > 0 && TimeUtility.GetCurrentUnixTimestampMillis() < ShopEndTime;
    public bool HasTicket => TicketCount > 0;

    public ReadOnlyReactiveProperty<int> GetCountProperty() => TicketInfo.Quantity;

    public void SetDirty() => isOutdated = true;

    public void Reset()
    {
        // The new info has its own count property, so one fetched earlier from GetCountProperty
        // belongs to the former info.
        TicketInfo = new();
        isOutdated = true;
    }

    public void Update(Proto.Gacha.BreachTicketInfo? info)
    {
        // Without data the model stays as dirty as it was, so that it is asked for again.
        if (info == null) return;

        TicketId = info.BreachTicketItemId;
        Scheme = info.ShopSchemeParam;
        ShopEndTime = info.ShopEndTime;
        // A stack that comes without a ticket counts as 0 for its end.
        foreach (var stack in info.BreachTicketInfoList)
            TicketInfo.Update(stack.Ticket?.Quantity ?? 0, TimeUtility.ServerTimeToUtcDateTime(stack.ExpireTime));
        isOutdated = false;
    }
}
