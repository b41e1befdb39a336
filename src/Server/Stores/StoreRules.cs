namespace Varnel.Ostrel.Server.Stores;

/// <param name="AnnounceHours">How long before its opening a store is announced.</param>
/// <param name="PollSeconds">How often clients ask for the stock.</param>
/// <param name="LowStock">So many or fewer count as nearly sold out.</param>
/// <param name="CustomerSeconds">While a player looks at a store, a neighbour buys there about so often.</param>
public sealed record StoreRules(int AnnounceHours, int PollSeconds, int LowStock, int CustomerSeconds);
