/*
 * Keeps one stack per end and publishes the sum after each update, so that followers of Quantity
 * needn't read the list.
 */
namespace Varnel.Ostrel.Gacha;

/// <summary>The held tickets by their ends, and how many they are.</summary>
public sealed class BreachTicketInfo
{
    readonly Property<int> quantity = new(0);
    readonly List<BreachTicket> ticketList = [];

    public ReadOnlyReactiveProperty<int> Quantity => quantity;

    public IReadOnlyList<BreachTicket> GetTicketList() => ticketList;

    public void Update(int count, DateTime expireTime)
    {
        var ticket = new BreachTicket(count, expireTime);
        // A stack with the same end is replaced, not added to: 3 and then 5 give 5.
        var at = ticketList.FindIndex(held => held.Expire == expireTime);
        if (at < 0) ticketList.Add(ticket);
        else ticketList[at] = ticket;
        quantity.Value = ticketList.Sum(held => held.Quantity);
    }
}
