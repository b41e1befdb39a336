/*
 * Checks lucky bags in two ways: by filling them directly with BagShopRun.Fill and comparing the
 * pieces with the published odds, and by buying them over gRPC. Each test runs in a world of its
 * own from ShopWorld. BuyAsync looks a bag up through BagAsync to get its present price and then
 * sends the purchase, so a test states only what should differ from a correct one. Effects are
 * read from the player's Stock, from the shop's own listing or from the tickets left.
 */
namespace Varnel.Ostrel.Server.Tests.Shops;

using System.Globalization;
using Grpc.Core;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.LuckyBag;
using Varnel.Ostrel.Proto.Ratio;
using Varnel.Ostrel.Server.Shops;
using Varnel.Ostrel.Server.World;
using static ShopWorld;

public sealed class LuckyBagTests
{
    /// <summary>
    /// The part of a bag's id before the underscore is the id of its shop, and the helpers below
    /// rely on that.
    /// </summary>
    const string Plenty = "bakerybag_2", Few = "bakerybag_3", SoldOut = "bakerybag_4", BreachTicket = "1102-1-001-TK";

    [Fact]
    public async Task Each_bag_is_filled_by_the_odds_that_its_shop_shows_and_holds_nothing_twice()
    {
        await using var world = await StartAsync();
        var odds = new Ratio.RatioClient((await world.JoinAsync()).Connection);
        var random = new Random(7);
        foreach (var (shop, bag) in world.Server.World.Content.All<BagShop>().SelectMany(shop => shop.Bags, (shop, bag) => (shop, bag)))
        {
            // Only a LuckyBagChoice shop is asked for the odds of one particular bag.
            var bagId = shop.Detail.StoreType == Proto.StoreType.LuckyBagChoice ? bag.Product.LuckyBagId : "";
            var shown = (await odds.LuckeyBagRatioListAsync(new LuckeyShopId { ShopId = shop.Id, BagId = bagId })).RatioMapList[0];
            var certain = bag.Product.MustGetItemList.Select(item => item.ItemId).ToList();
            // The number of bags is chosen to give about 100,000 pieces whatever the size: bags of
            // 5 are filled 20,000 times.
            var bags = Enumerable.Range(0, 100_000 / bag.Product.ItemNum).Select(_ => BagShopRun.Fill(bag, random)).ToList();
            Assert.All(bags, pieces => Assert.Equal(bag.Product.ItemNum, pieces.DistinctBy(item => item.ItemId).Count()));

            // Fill must put the certain items first, since they are dropped here by their number
            // and not by their id.
            var drawn = bags.SelectMany(pieces => pieces.Skip(certain.Count)).ToList();
            var counts = drawn.CountBy(item => item.ItemId).ToDictionary();
            var rows = shown.RatioMap.Values.SelectMany(list => list.RatioList)
                .Where(row => !certain.Contains(row.Reward.ItemList[0].ItemId)).ToList();
            // Without the certain items the remaining ratios no longer add up to the whole, so
            // they are scaled by their sum. Two rows of 30 and 20 become shares of 0.6 and 0.4.
            var sum = rows.Sum(RatioOf);
            foreach (var row in rows)
            {
                var share = RatioOf(row) / sum;
                // The tolerance is five standard deviations of a binomial count over the pieces
                // drawn at random.
                var fiveSigma = 5 * Math.Sqrt(drawn.Count * share * (1 - share));
                Assert.InRange(counts.GetValueOrDefault(row.Reward.ItemList[0].ItemId) - drawn.Count * share, -fiveSigma, fiveSigma);
            }
        }

        static double RatioOf(RatioInfo row) => double.Parse(row.Ratio, CultureInfo.InvariantCulture);
    }

    [Fact]
    public async Task A_purchase_gives_a_full_bag_and_counts_against_everybodys_stock_and_the_buyers_limit()
    {
        await using var world = await StartAsync();
        var buyer = await RichAsync(world);
        var other = await world.JoinAsync();
        var before = await BagAsync(other, Few);

        var reply = await BuyAsync(buyer, Few);
        await BuyAsync(buyer, Few);

        // Each piece is shown by itself, however many are alike.
        Assert.Equal(before.ItemNum, reply.ItemList.Count(item => item.Qty == 1));
        Assert.Contains(reply.ItemList, item => item.ItemId == before.MustGetItemList[0].ItemId);
        // Another player sees the stock fallen by both purchases, while the count of bags bought
        // stays personal and is 0 for them.
        Assert.Equal(before.StockInfo.Stock - 2, (await BagAsync(other, Few)).StockInfo.Stock);
        Assert.Equal(0, (await BagAsync(other, Few)).BuyCount);
        // Two is the buyer's limit, so the third purchase is refused.
        await Assert.ThrowsAsync<RpcException>(() => BuyAsync(buyer, Few));

        world.Time.Now += TimeSpan.FromDays(7);
        // The buyer's view a week later must equal the other player's view from before the
        // purchases. That covers the stock and the buyer's own count at once.
        Assert.Equal(before, await BagAsync(await world.SignInAsync(buyer.SignIn.Uid), Few));
    }

    /// <summary>
    /// Only the first row has a wrong price, one too low. The row with true claims a breach ticket
    /// that the player was never given.
    /// </summary>
    [Theory]
    [InlineData(Plenty, -1, false)]
    [InlineData(SoldOut, 0, false)]
    [InlineData(SoldOut, 0, true)]
    [InlineData("nightbag_1", 0, false)]
    [InlineData("summerbag_1", 0, false)]
    public async Task A_bag_that_is_not_on_offer_is_refused_and_costs_nothing(string bagId, int priceError, bool claimsTicket)
    {
        await using var world = await StartAsync();
        var player = await RichAsync(world);
        var before = Stock(world, player);

        await Assert.ThrowsAsync<RpcException>(() => BuyAsync(player, bagId, claimsTicket, priceError));

        Assert.Equal(before, Stock(world, player));
    }

    [Fact]
    public async Task A_breach_ticket_is_taken_only_for_a_sold_out_bag()
    {
        await using var world = await StartAsync();
        var player = await RichAsync(world);
        Give(world, player, BreachTicket, 1);

        // The claim is harmless while the bag is in stock: the purchase goes through and the
        // ticket stays. Only the sold-out bag then uses it up.
        await BuyAsync(player, Plenty, useTicket: true);
        Assert.Equal(1, Tickets());

        await BuyAsync(player, SoldOut, useTicket: true);
        Assert.Equal(0, Tickets());

        int Tickets() => world.Server.World.Act(player.Id, call => call.Get<OwnedItem>(player.Id, BreachTicket).Stock);
    }

    /// <summary>
    /// Finds the bag in its shop's listing as this player sees it: "bakerybag_2" is looked up in
    /// shop "bakerybag". Single fails if the id is missing or listed twice.
    /// </summary>
    static async Task<ProductInfo> BagAsync(TestPlayer player, string bagId) =>
        (await new LuckyBag.LuckyBagClient(player.Connection).ShopRequestAsync(new ShopId { ShopId_ = bagId.Split('_')[0] }))
        .ProductInfoList.Single(bag => bag.LuckyBagId == bagId);

    /// <summary>
    /// Pays the price listed now plus priceError, so -1 offers one too little.
    /// </summary>
    static async Task<BuyReply> BuyAsync(TestPlayer player, string bagId, bool useTicket = false, int priceError = 0) =>
        await new LuckyBag.LuckyBagClient(player.Connection).BuyRequestAsync(new BuyInfo
        {
            ShopId = bagId.Split('_')[0],
            LuckyBagId = bagId,
            Price = (await BagAsync(player, bagId)).Price + priceError,
            UseBreachTicket = useTicket,
        });
}
