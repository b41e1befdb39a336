namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto.Master;

/// <summary>A line of the cart.</summary>
public readonly record struct StorePurchaseItem(string ProductId, ClientItemMst Master, int Price, bool UseBreachTicket);
