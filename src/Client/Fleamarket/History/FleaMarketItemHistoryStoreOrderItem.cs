/*
 * Offers one order type through two toggles and reports the chosen direction as an order
 * parameter.
 */
namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;

/// <summary>An order of the favourite stores, in its two directions.</summary>
public sealed class FleaMarketItemHistoryStoreOrderItem : Component
{
    [FromTemplate] Q7Toggle nonReverseToggle = null!, reverseToggle = null!;
    [FromTemplate] FleaMarketStoreOrderType orderType;

    public Observable<FleaMarketStoreOrderParam> Chosen => Choosing(nonReverseToggle).Merge(Choosing(reverseToggle));

    public void SetToggles(FleaMarketStoreOrderParam order)
    {
        // Sets the toggle without notifying, so that showing the current order is not taken for a
        // choice.
        if (order.Type == orderType) (order.Reverse ? reverseToggle : nonReverseToggle).SetIsOnWithoutNotify(on: true);
    }

    /// <summary>
    /// Ignores a toggle going off, so changing direction yields one choice.
    /// </summary>
    Observable<FleaMarketStoreOrderParam> Choosing(Q7Toggle toggle) =>
        toggle.Changed.Where(on => on).Select(_ => new FleaMarketStoreOrderParam { Type = orderType, Reverse = toggle == reverseToggle });
}
