namespace Varnel.Ostrel.Stores;

/// <summary>How a sold-out product can still be bought.</summary>
/// <param name="Show">The player has a ticket, or can buy one.</param>
/// <param name="Held">How many the player has. More can be bought while the product is on show.</param>
public readonly record struct BreachTicketOffer(string TicketId, bool Show, ReadOnlyReactiveProperty<int> Held)
{
    public bool Use => Show && Held.CurrentValue > 0;
}
