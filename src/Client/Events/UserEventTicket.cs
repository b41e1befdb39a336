namespace Varnel.Ostrel.Events;

/// <summary>How many tickets of one kind the player has. The end is in local time.</summary>
public sealed class UserEventTicket(string ticketItemId)
{
    readonly Property<int> amount = new(0);

    public string TicketItemId => ticketItemId;
    public ReadOnlyReactiveProperty<int> Amount => amount;
    public DateTime EndTime { get; private set; } = DateTime.MaxValue;

    public void Add(int count) => amount.Value += count;

    public void Update(int count, DateTime endTime)
    {
        EndTime = endTime;
        amount.Value = count;
    }
}
