namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;

/// <summary>What a store's screen wants to buy.</summary>
/// <param name="Price">The total that the player has seen.</param>
public sealed record StorePurchaseParam(CurrencyType Currency, int Price, params BuyInfo[] Items);
