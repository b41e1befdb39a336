namespace Varnel.Ostrel.Server.Market;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <param name="IsOpen">While the market is closed, all stalls keep their goods and their revenue.</param>
/// <param name="SalesADay">A stall that has sold so many closes until the next day.</param>
/// <param name="FirstCustomerMinutes">How soon a neighbour looks in at a stall that has sold nothing lately.</param>
/// <param name="MostGoodsACustomer">How much one neighbour buys at a time.</param>
/// <param name="Purse">What each neighbour brings at least, for each day since the last sale; every other one brings twice as much.</param>
/// <param name="Signs">Titles and messages of the neighbours' stalls; {0} is the keeper's name.</param>
public sealed record MarketRules(
    bool IsOpen, IReadOnlyDictionary<ItemRarity, MarketRules.Price> Prices, int SalesADay, int TextLength, int MostFavourites,
    int MostVisited, int CustomersAWeek, int FirstCustomerMinutes, int MostGoodsACustomer, int Purse,
    IReadOnlyList<MarketRules.Sign> Signs)
{
    public Price PriceOf(ClientItemMst item) => Prices.GetValueOrDefault(item.Rarity, Prices[ItemRarity.Normal]);

    /// <param name="Fair">About what neighbours ask, and what they are always ready to pay.</param>
    /// <param name="Most">All that the price field takes: its hint tells only the least.</param>
    public sealed record Price(int Least, int Fair, int Most);

    public sealed record Sign(string Title, string Message);
}
