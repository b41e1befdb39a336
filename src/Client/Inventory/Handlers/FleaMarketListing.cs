namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto.EventFleaMarket;

/// <summary>How the inventory learns an item's conditions of sale, and where it reports the price and the id of an item to list.</summary>
sealed record FleaMarketListing(Func<string, Task<FleaMarketItemConditionInfo?>> GetConditionInfo, Action<int, string> OnSelected);
