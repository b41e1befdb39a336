/*
 * Works out what a gift costs in Vozi from the rarity of its items, their quantity and the better
 * of two discounts. Of prices one row, and Offer sums the rows into an offer for Giving and for
 * neighbours.
 */
namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.MonthTotalBonus;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.World;

/// <summary>What giving costs the acting player.</summary>
public static class GiftPrices
{
    public static bool HasDiscount(Call call) => BonusPercent(call) > 0;

    public static PriceInfo Of(Call call, ItemIdAndQuantity goods)
    {
        var rules = call.Rules.Of<GiftRules>();
        // A rarity without a price of its own costs LeastPrice.
        var each = rules.Prices.GetValueOrDefault(call.Item(goods.ItemId).Rarity, rules.LeastPrice);
        var (percent, icon) = BestDiscount(call, rules);
        // The cast drops the fraction of the discount, not of the price: 10 percent off 15 is 1.5,
        // so 1 comes off and 14 remains.
        each -= (int)(each * percent / 100);

        var price = (long)each * goods.Quantity;
        // Each row stays below its share of int.MaxValue, so that MostKinds rows still fit when
        // Offer sums them.
        if (goods.Quantity < 1 || price > int.MaxValue / rules.MostKinds) throw new Refusal("数を確認してください。");
        return new PriceInfo { Item = goods, Price = (int)price, DiscountIcon = icon };
    }

    /// <summary>The goods at the price that holds now.</summary>
    public static OfferItems Offer(Call call, params ItemIdAndQuantity[] goods) =>
        new() { ItemList = { goods }, Price = goods.Sum(one => Of(call, one).Price) };

    /// <summary>The month's bonus and a campaign don't add up.</summary>
    static (decimal Percent, DiscountIcon Icon) BestDiscount(Call call, GiftRules rules)
    {
        var bonus = BonusPercent(call);
        var campaign = call.Calendar.Current("gift-campaign") is null ? 0 : rules.CampaignPercent;
        // On a tie the month's bonus wins, and its icon shows.
        if (campaign > bonus) return (campaign, DiscountIcon.Campaign);
        return (bonus, bonus > 0 ? DiscountIcon.MonthBonus : DiscountIcon.DiscountNone);
    }

    static decimal BonusPercent(Call call) => MonthBonus.Of(call, MonthBonusType.PresentPriceDiscount);
}
