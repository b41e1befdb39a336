namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>The history's tabs for items, the two currencies and all else.</summary>
public sealed class ItemHistoryFooter : TabRow<ItemHistoryCategory>;
