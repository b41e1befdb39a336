/*
 * Keeps the player's event tickets by item id. A ticket object is made when its id is first needed
 * and then reused, so those who watch its count see later changes until Reset drops it. Update
 * takes the server's counts, while Add changes a count locally.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventTicketLottery;

public sealed class UserEventTicketModel : IUserEventTicketModel
{
    readonly Dictionary<string, UserEventTicket> tickets = [];

    /// <summary>
    /// True at the start and after Reset, until the next Update.
    /// </summary>
    public bool Dirty { get; private set; } = true;

    public ReadOnlyReactiveProperty<int> GetCountProperty(string ticketId) => Get(ticketId).Amount;

    /// <summary>
    /// Unlike GetCountProperty, this creates nothing for an unknown id.
    /// </summary>
    public UserEventTicket? GetOrDefault(string ticketId) => tickets.GetValueOrDefault(ticketId);

    public void Add(string ticketId, int amount) => Get(ticketId).Add(amount);

    public void Reset()
    {
        tickets.Clear();
        Dirty = true;
    }

    /// <summary>Kinds that the server doesn't mention stay.</summary>
    public void Update(TicketInfo? info)
    {
        // Cleared even when there is no info: that too counts as an answer.
        Dirty = false;
        if (info == null) return;

        var endTime = TimeExtention.Local(info.ExpireTime);
        foreach (var ticket in (ItemIdAndQuantity?[])[info.Ticket, info.CatalogTicket])
            if (ticket is { ItemId: not "" }) Get(ticket.ItemId).Update(ticket.Quantity, endTime);
    }

    UserEventTicket Get(string ticketId)
    {
        if (!tickets.TryGetValue(ticketId, out var ticket)) tickets.Add(ticketId, ticket = new(ticketId));
        return ticket;
    }
}
