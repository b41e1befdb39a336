namespace Varnel.Ostrel.Gacha;

/// <summary>Tickets that end together.</summary>
public readonly record struct BreachTicket(int Quantity, DateTime Expire);
