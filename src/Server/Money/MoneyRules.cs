namespace Varnel.Ostrel.Server.Money;

/// <param name="MonthLimits">Yen for each age tier from 1 on; 0 for no limit.</param>
/// <param name="VipYen">The month's total that earns the VIP gift.</param>
/// <param name="IncreaseDays">How long into a month the last one's bonus adds to the first Vozi.</param>
/// <param name="PayLaterSeconds">After so long the stand-in store takes a deferred order as paid.</param>
/// <param name="WornBonus">The Vozi that each worn VIP item of the month adds to those that a watering finds.</param>
public sealed record MoneyRules(int[] MonthLimits, int VipYen, int IncreaseDays, int PayLaterSeconds, int WornBonus);
