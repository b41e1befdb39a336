namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;

/// <summary>A product on the shelf of a Vozi store.</summary>
public sealed record DisplayStockItem(DisplayParam DisplayParam, int StoreStock, StockStatus StockStatus, int BuyLimit, int BuyCount);
