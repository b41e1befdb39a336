namespace Varnel.Ostrel.Events;

/// <summary>The tickets of lotteries and camps.</summary>
public interface IUserEventTicketModel
{
    /// <summary>Follows a ticket's count, also before the player has any.</summary>
    ReadOnlyReactiveProperty<int> GetCountProperty(string ticketId);

    UserEventTicket? GetOrDefault(string ticketId);
}
