/*
 * Checks the texts and prices around a draw without starting the game: the discount of a memory,
 * the offers for one and seven draws, and a ticket's remaining time.
 */
namespace Client.Tests.Gacha;

using System.Text.RegularExpressions;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

public sealed class GachaTextTests
{
    /// <summary>
    /// A price of 7 out of 8 is 12.5% off and becomes 12, while 5 out of 8 is 37.5% off and becomes
    /// 38. The count of earlier openings is one less than the ordinal shown.
    /// </summary>
    [Theory]
    [InlineData(3, 10, 0, "初回 70%OFF")]
    [InlineData(7, 8, 1, "2回目 12%OFF")]
    [InlineData(5, 8, 2, "3回目 38%OFF")]
    public void A_memorys_discount_rounds_halves_to_the_even_number(int price, int usual, int opened, string text) =>
        Assert.Equal(text, ReproductGachaEventConfirm.DiscountText(price, usual, opened));

    /// <summary>
    /// The usual price is 7 × 100 = 700 and is struck through when the draw costs less, such as
    /// 630. In the tutorial the seven draws cost 0 with nothing struck, and the single draw is
    /// disabled.
    /// </summary>
    [Theory]
    [InlineData(0, 700, false, "700", null, false)]
    [InlineData(10, 630, false, "630", 700, false)]
    [InlineData(100, 0, false, "0", 700, true)]
    [InlineData(10, 630, true, "0", null, true)]
    public void Seven_draws_show_their_own_price_beside_seven_times_the_usual_one(
        int discount, int priceMulti, bool isTutorial, string shown, int? struck, bool isFree)
    {
        var gacha = new DetailInfo { OriginPrice = 100, Price = 100 - discount, PriceMulti = priceMulti, DiscountRate = discount };
        gacha.TurnTypes.AddRange([TurnType.Single, TurnType.Multi]);

        var offers = ConfirmOffer.Of(CurrencyType.Vozi, gacha, isTutorial).ToList();

        Assert.Equal(!isTutorial, offers[0].IsEnabled);
        Assert.Equal(shown, offers[1].Price);
        Assert.Equal(struck, offers[1].OriginalPrice);
        Assert.Equal(isFree, offers[1].IsFree);
        Assert.Equal((true, isTutorial), (offers[0].HasPartition, offers[1].HasPartition));
    }

    /// <summary>
    /// One minute over a day shows nothing, and exactly a day shows one day. Below that, units are
    /// cut off and not rounded: 23 h 59 min gives 23 hours.
    /// </summary>
    [Theory]
    [InlineData(86_460, "")]
    [InlineData(86_400, "あと1日")]
    [InlineData(86_340, "あと23時間")]
    [InlineData(3_599, "あと59分")]
    [InlineData(59, "まもなく")]
    [InlineData(-1, "")]
    public void A_ticket_counts_down_only_its_last_day(int secondsLeft, string text) =>
        Assert.Equal(text, Regex.Replace(LootboxTicketHeaderLayer.ExpiryText(TimeSpan.FromSeconds(secondsLeft)) ?? "", "<.*?>", ""));
}
