/*
 * Sets a badge when a player gains a ticket and withdraws it once no ticket under that badge is in
 * stock. Several ticket types can share a badge, so both steps look at all of the player's tickets
 * under it through Held.
 */
namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.World;

/// <summary>A badge reminds the player of tickets until they are used up or have ended.</summary>
sealed class TicketBadges : IGoodsKind
{
    /// <summary>For tickets without an end, which may be kept for months.</summary>
    const long ReminderTime = 3 * Time.Day;

    static readonly Dictionary<ItemType, NoticeKey> badges = new()
    {
        [ItemType.GachaTicket1Day] = NoticeKey.GachaTicket,
        [ItemType.GachaTicket3Day] = NoticeKey.GachaTicket,
        [ItemType.GachaTicket7Day] = NoticeKey.GachaTicket,
        [ItemType.ExclusiveTicket] = NoticeKey.ExclusiveTicket,
        [ItemType.BreachTicket] = NoticeKey.BreachTicket,
        [ItemType.PeloraTreeTicket] = NoticeKey.PeloraTreeTicket,
    };

    public void Gained(Call call, ClientItemMst item, int count)
    {
        if (!badges.TryGetValue(item.Type, out var badge)) return;

        var end = TimedTickets.EndOf(call, item) ?? call.Now + ReminderTime;
        // The badge lasts as long as the longest-lived ticket: gaining a one-day ticket while
        // holding one with five days left keeps it for five. Appending the new end also means Max
        // has a value when nothing else is held.
        call.Notify(call.Me, badge, until: Held(call, badge).SelectMany(ticket => ticket.Ends).Append(end).Max());
    }

    public void UsedUp(Call call, string itemId)
    {
        if (call.Content.Items.GetValueOrDefault(itemId) is not { } item || !badges.TryGetValue(item.Type, out var badge)) return;

        // Using up one-day tickets keeps the badge while seven-day ones remain.
        if (!Held(call, badge).Any()) call.Withdraw(call.Me, badge);
    }

    static IEnumerable<OwnedItem> Held(Call call, NoticeKey badge) =>
        from item in call.Content.Items.Values
        where badges.TryGetValue(item.Type, out var own) && own == badge
        let owned = call.Get<OwnedItem>(call.Me, item.Id)
        where owned.Stock > 0
        select owned;
}
