namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A theme with its listed items: what is worn, and what stands in the room.</summary>
public sealed record ThemeRow(ItemTheme Theme, UserItem[] Fashion, UserItem[] Pot);
