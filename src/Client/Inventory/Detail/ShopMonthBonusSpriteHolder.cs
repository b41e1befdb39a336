namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto.MonthTotalBonus;

/// <summary>The pictures of the monthly purchase bonuses that are no items.</summary>
public sealed class ShopMonthBonusSpriteHolder : SpriteHolder<MonthBonusType>;
