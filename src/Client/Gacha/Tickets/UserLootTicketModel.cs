/*
 * Tracks the tickets that pay for draws and drops each once its end has passed. A load replaces
 * the list, while Add only raises the total and marks the data dirty until their kinds and ends
 * are loaded. Count publishes the total and the next end, then waits for that end to count again.
 */
namespace Varnel.Ostrel.Gacha;

public sealed class UserLootTicketModel : IUserLootTicketModel
{
    readonly Property<int> totalLootboxTicket = new(0);
    readonly Property<long> lootboxTicketExpireAt = new(0);
    /// <summary>
    /// Disposes the former wait when given a new one, so at most one is pending.
    /// </summary>
    readonly SerialDisposable nextEnd = new();

    IReadOnlyList<UserLootTicket> ticketList = [];

    /// <summary>Received since the last load, so that their kinds and ends aren't known.</summary>
    int added;

    public bool Dirty { get; private set; } = true;
    public ReadOnlyReactiveProperty<int> Total => totalLootboxTicket;
    public ReadOnlyReactiveProperty<long> ExpireAt => lootboxTicketExpireAt;

    public IEnumerable<UserLootTicket> AllList
    {
        get
        {
            var now = TimeUtility.GetCurrentUnixTimestampMillis();
            // A ticket that ends exactly now is already left out.
            return ticketList.Where(ticket => ticket.ExpireAt > now);
        }
    }

    public void Reset()
    {
        ticketList = [];
        added = totalLootboxTicket.Value = 0;
        lootboxTicketExpireAt.Value = 0;
        Dirty = true;
        nextEnd.Disposable = null;
    }

    /// <summary>Without a valid ticket the data stay dirty.</summary>
    public void Update(IReadOnlyList<UserLootTicket> tickets)
    {
        ticketList = tickets;
        // Must precede Count, or received tickets count twice: 2 held and 1 added reload as 3,
        // which would become 4.
        added = 0;
        Count();
        if (totalLootboxTicket.Value > 0) Dirty = false;
    }

    public void Add(int ticket)
    {
        if (ticket == 0) return;

        added += ticket;
        totalLootboxTicket.Value += ticket;
        Dirty = true;
    }

    void Count()
    {
        var ends = AllList.Select(ticket => ticket.ExpireAt).ToList();
        totalLootboxTicket.Value = ends.Count + added;
        // An empty list gives 0 here, where Min alone would throw.
        lootboxTicketExpireAt.Value = ends.DefaultIfEmpty().Min();
        nextEnd.Disposable = ends.Count == 0
            ? null
            : TimeUtility.GetReachedObservable(ends.Min()).Subscribe(_ => Count());
    }
}
