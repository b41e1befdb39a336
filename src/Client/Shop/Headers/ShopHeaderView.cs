namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Proto;

/// <summary>What the row at the top holds while something is on show.</summary>
public sealed record ShopHeaderView
{
    /// <summary>The title names it. Gachas and lists have none.</summary>
    public StoreType Kind { get; init; }

    /// <summary>The tab whose currency shows; null where no money pays.</summary>
    public MainCategory? Currency { get; init; }

    public bool HasStory { get; init; }
    public bool HasMovie { get; init; }

    /// <summary>Of a gacha that is drawn with tickets of its own.</summary>
    public string ExclusiveTicketId { get; init; } = "";

    public bool HasBreachTickets { get; init; }

    /// <summary>A gacha leaves these as they were.</summary>
    public EventHeaders Event { get; init; }
}
