namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.MonthTotalBonus;

/// <summary>What the presentations after a purchase show. All of it is booked already.</summary>
/// <param name="BonusItems">Those of the month's steps that it has opened.</param>
public sealed record PurchaseRewards(
    UserItemData[] Tickets, UserItemData[] Items, UserItemData[] SecondHelpingItems, UserItemData[] BonusItems,
    ChangedProgressInfo? Changed, IReadOnlyList<BonusInfo> Steps);
