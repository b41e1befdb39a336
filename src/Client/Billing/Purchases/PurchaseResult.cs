namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.MonthTotalBonus;

/// <summary>How a purchase has ended and, after a success, what it has brought.</summary>
public sealed class PurchaseResult(BillingPurchaseStatus status, StartChargeRes? reply = null)
{
    public BillingPurchaseStatus BillingStatus => status;
    public VoziInfo? VoziInfo => reply?.VoziInfo;
    public UpsertItemData[] TicketItems => Convert(reply?.TicketItems);
    public UpsertItemData[] BonusItems => Convert(reply?.AddItems);
    public UpsertItemData[] SecondHelpingItems => Convert(reply?.BonusItems.Where(item => item.Type == BonusItemType.SecondHelping));

    /// <summary>The items of the month's steps that the purchase has opened.</summary>
    public UpsertItemData[] BounsItemsOmake => Convert(reply?.BonusItems.Where(item => item.Type != BonusItemType.SecondHelping));
    public ChangedProgressInfo? Changed => reply?.ChangedInfo;
    public IReadOnlyList<BonusInfo> BonusInfos => reply?.BonusInfoList ?? [];
    public SubscriptionInfo? SubscriptionInfo => reply?.SubscriptionInfo;

    static UpsertItemData[] Convert(IEnumerable<AddedItemInfo>? items) =>
        [.. items?.Select(item => new UpsertItemData(item.ItemId, item.ItemCount)) ?? []];
}
