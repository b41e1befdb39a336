/*
 * Carries out one purchase at another player's stall. Attempts that are never allowed, such as
 * buying from oneself or across a block, are thrown as refusals, while a listing that changed
 * since the buyer saw it gives a failure reason and leaves wallet and stall as they were. After
 * the checks the buyer pays and gets the item, the listing and the day's count are updated, and a
 * StallSale is stored for the histories.
 */
namespace Varnel.Ostrel.Server.Market;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>How the acting player buys at another's stall.</summary>
public static class Buying
{
    /// <summary>Moves the item and the money in one step. What was sold, withdrawn or repriced meanwhile changes nothing.</summary>
    /// <param name="shownPrice">What the buyer has agreed to.</param>
    public static FleaMarketPurchaseFailureReason Buy(Call call, long keeper, string listingId, int shownPrice)
    {
        if (keeper == call.Me) throw new Refusal("自分のお店では購入できません。");
        if (Blocks.Between(call, keeper)) throw new Refusal("このお店では購入できません。");

        var stall = call.Edit(Stalls.Of(call, keeper));
        var listing = stall.Listings.Find(one => one.Id == listingId);
        // Tested before the missing listing, so a stall with no sales left today reports sold out
        // even if the listing is gone.
        if (listing is { IsSold: true } || Stalls.SalesLeft(call, stall) == 0)
            return FleaMarketPurchaseFailureReason.PurchaseFailureReasonSoldOut;
        // The buyer pays just what was shown: if 500 was shown and the price is now 600, or 400,
        // nothing is bought.
        if (listing is null || listing.Price != shownPrice) return FleaMarketPurchaseFailureReason.PurchaseFailureReasonCancel;

        var source = Stalls.Trade with { Partner = keeper, Detail = "購入" };
        call.Pay(Wallet.VoziId, listing.Price, shownPrice, source);
        call.Give(call.Me, [new Reward { ItemId = listing.ItemId, Qty = 1 }], source);
        listing.IsSold = true;
        // SalesOn is asked while LastSaleOn still holds the day of the previous sale.
        stall.SalesThatDay = stall.SalesOn(call.Today) + 1;
        stall.LastSaleOn = call.Today;
        Record(call, keeper, listing);
        call.Notify(keeper, NoticeKey.FleaMarketSales);
        Pushes.Send(call, keeper, PushType.EventFleaMarket);
        return FleaMarketPurchaseFailureReason.PurchaseFailureReasonNone;
    }

    static void Record(Call call, long keeper, Listing listing)
    {
        // The sale belongs to the keeper under a new id. The buyer is just a field in it, by which
        // the purchase history finds it.
        var sale = call.Edit<StallSale>(keeper, call.NewId());
        sale.Buyer = call.Me;
        sale.ItemId = listing.ItemId;
        sale.Price = listing.Price;
        // The commission is rounded down in whole numbers, in the keeper's favour: at a price of
        // 99 and a rate of 10 it is 990 / 100 = 9, which leaves 90.
        sale.Revenue = listing.Price - listing.Price * Stalls.Terms(call).CommissionRate / 100;
        sale.At = call.Now;
        // Copied from the listing, which the keeper can clear away once it is sold.
        sale.WasLastCopy = listing.IsLastCopy;
    }
}
