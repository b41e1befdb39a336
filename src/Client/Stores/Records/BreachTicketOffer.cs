namespace Varnel.Ostrel.Stores;

/// <summary>How a sold-out product can still be bought.</summary>
/// <param name="Show">The player has a ticket, or can buy one.</param>
/// <param name="Use">The player has one.</param>
public readonly record struct BreachTicketOffer(string TicketId, bool Show, bool Use);
