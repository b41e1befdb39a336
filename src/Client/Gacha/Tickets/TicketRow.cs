namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;

/// <summary>One held ticket as the list shows it: a gacha ticket of a rarity, or else the item.</summary>
public readonly record struct TicketRow(string Name, DateTime Expire, ItemRarity Rarity = ItemRarity.None, string ItemId = "");
