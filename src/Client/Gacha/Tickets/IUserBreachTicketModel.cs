namespace Varnel.Ostrel.Gacha;

/// <summary>Tickets that buy what is sold out.</summary>
public interface IUserBreachTicketModel
{
    BreachTicketInfo TicketInfo { get; }

    /// <summary>Their item; empty before the first load.</summary>
    string TicketId { get; }

    /// <summary>The link to the shop that sells them.</summary>
    string Scheme { get; }

    long ShopEndTime { get; }

    int TicketCount { get; }
    bool CanBuyTicket { get; }
    bool HasTicket { get; }

    ReadOnlyReactiveProperty<int> GetCountProperty();
}
