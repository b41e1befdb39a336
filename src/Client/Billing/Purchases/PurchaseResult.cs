/*
 * Wraps the final status of a purchase and reads what the server credited out of its reply.
 * Nothing is stored besides the status, so the item arrays are built anew at each read. A status
 * without a reply gives nulls, empty arrays or an empty list.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.MonthTotalBonus;

/// <summary>How a purchase has ended and, after a success, what it has brought.</summary>
public sealed class PurchaseResult(BillingPurchaseStatus status)
{
    public BillingPurchaseStatus BillingStatus => status;
    public VoziInfo? VoziInfo => status.Reply?.VoziInfo;
    public UpsertItemData[] TicketItems => Convert(status.Reply?.TicketItems);
    public UpsertItemData[] BonusItems => Convert(status.Reply?.AddItems);
    /// <summary>
    /// The reply's bonus items are split by type: SecondHelping goes here, the rest to
    /// BounsItemsOmake, so none is in both.
    /// </summary>
    public UpsertItemData[] SecondHelpingItems => Convert(status.Reply?.BonusItems.Where(item => item.Type == BonusItemType.SecondHelping));

    /// <summary>The items of the month's steps that the purchase has opened.</summary>
    public UpsertItemData[] BounsItemsOmake => Convert(status.Reply?.BonusItems.Where(item => item.Type != BonusItemType.SecondHelping));
    public ChangedProgressInfo? Changed => status.Reply?.ChangedInfo;
    public IReadOnlyList<BonusInfo> BonusInfos => status.Reply?.BonusInfoList ?? [];
    public SubscriptionInfo? SubscriptionInfo => status.Reply?.SubscriptionInfo;

    /// <summary>
    /// A missing reply arrives as null and becomes an empty array.
    /// </summary>
    static UpsertItemData[] Convert(IEnumerable<AddedItemInfo>? items) =>
        [.. items?.Select(item => new UpsertItemData(item.ItemId, item.ItemCount)) ?? []];
}
