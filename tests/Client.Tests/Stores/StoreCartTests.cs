/*
 * Tests the rules of a store's cart without any screen: discounts by number of products, what may
 * go in, and what survives a reload. Product and Store build the server's replies in short form,
 * and StoreCart works on them. Prices are also compared with the server's StoreRun.PriceOf, so
 * that both sides round and choose tiers alike.
 */
namespace Client.Tests.Stores;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.Stores;
using Varnel.Ostrel.Stores;

public sealed class StoreCartTests
{
    /// <summary>
    /// The tier with the highest count reached decides, even at a lower rate: three products under
    /// "2:10 3:5" cost 300 less 5 percent, 285. Fractions are cut off: 333 less 5 percent is
    /// 316.35, so 316. In the last case 40,000,001 times 85 is about 3.4 billion, more than an int
    /// holds, so the sum needs a wider type on the way.
    /// </summary>
    [Theory]
    [InlineData("", new[] { 300, 300 }, 600)]
    [InlineData("1:0 2:5 3:10", new[] { 333 }, 333)]
    [InlineData("1:0 2:5 3:10", new[] { 111, 222 }, 316)]
    [InlineData("1:0 2:5 3:10", new[] { 300, 300, 500 }, 990)]
    [InlineData("1:0 3:5 5:20", new[] { 10, 10, 10, 10 }, 38)]
    [InlineData("1:0 2:10", new[] { 1, 1, 1, 1, 1, 1 }, 5)]
    [InlineData("2:10 3:5", new[] { 100, 100, 100 }, 285)]
    [InlineData("1:0 2:15", new[] { 20_000_000, 20_000_001 }, 34_000_000)]
    public void Client_and_server_agree_on_a_price(string tiers, int[] prices, int total)
    {
        var detail = Store(tiers, [.. prices.Select((price, index) => Product($"p{index}", price: price))]);
        var cart = new StoreCart(detail);
        cart.AddAll();

        Assert.Equal(total, cart.Price.DistouncPrice);
        Assert.Equal(total, StoreRun.PriceOf(detail.DiscountInfoList, prices.Sum(), prices.Length));
    }

    [Fact]
    public void Of_tiers_with_one_rate_the_smallest_counts()
    {
        // The tiers come unsorted and leave sorted by count. 5:20 is dropped, as 4:20 gives the
        // same rate sooner, and so nothing better follows after four.
        var cart = new StoreCart(Store("3:10 1:0 5:20 4:20 2:5"));

        Assert.Equal([1, 2, 3, 4], cart.Discounts.Select(tier => tier.Count));
        Assert.Null(cart.NextDiscountRate(4));
    }

    /// <summary>
    /// BuyCount is 1 in each case. Limits of -1 and 0 do not restrict, while a limit of 1 is used
    /// up. A ticket gets past missing stock but not past the limit, and infinite stock counts even
    /// with a stock of 0.
    /// </summary>
    [Theory]
    [InlineData(0, StockStatus.NoStock, -1, false, StoreCart.Change.SoldOut)]
    [InlineData(0, StockStatus.NoStock, -1, true, StoreCart.Change.Added)]
    [InlineData(0, StockStatus.InfiniteStock, -1, false, StoreCart.Change.Added)]
    [InlineData(3, StockStatus.InStock, 0, false, StoreCart.Change.Added)]
    [InlineData(0, StockStatus.NoStock, 1, true, StoreCart.Change.LimitReached)]
    public void Stock_limit_and_ticket_decide_what_goes_in(int stock, StockStatus status, int limit, bool ticket, StoreCart.Change change)
    {
        var product = Product("p");
        product.StockItemInfo = new() { Stock = new() { Stock = stock, StockStatus = status }, BuyLimit = limit, BuyCount = 1 };
        var cart = new StoreCart(Store("", product));

        Assert.Equal(change, cart.Toggle(product, ticket));
        Assert.Equal(change == StoreCart.Change.Added, cart.IsInCart("p"));
    }

    [Fact]
    public void After_a_reload_the_cart_keeps_ticket_lines_and_loses_what_is_sold_out_or_gone()
    {
        var cart = new StoreCart(Store("", Product("kept"), Product("sold"), Product("gone"), Product("ticket", stock: 0)));
        cart.AddAll();
        // With a stock of 0, this product needs the ticket to go in.
        cart.Toggle(cart.Find("ticket")!, useBreachTicket: true);

        cart.Replace(Store("", Product("kept"), Product("sold", stock: 0), Product("ticket", stock: 0)));

        // Only "sold" is named; "gone" is not in the new store at all and is not reported. The
        // ticket line stays in spite of its stock of 0.
        Assert.Equal(["sold"], cart.DropSoldOut());
        Assert.Equal([("kept", false), ("ticket", true)], cart.Order(200).Items.Select(item => (item.ProductId, item.UseBreachTicket)));
    }

    /// <summary>
    /// BuyLimit is left at the message's default of 0, which the cart treats as no limit.
    /// </summary>
    static ProductInfo Product(string id, int price = 100, int stock = 5) => new()
    {
        ProductId = id,
        Price = price,
        StockItemInfo = new() { Stock = new() { Stock = stock, StockStatus = stock > 0 ? StockStatus.InStock : StockStatus.NoStock } },
    };

    /// <param name="tiers">Such as "1:0 2:5", each a count and its rate.</param>
    static StoreDetailReply Store(string tiers, params ProductInfo[] products) => new()
    {
        ProductInfoList = { products },
        DiscountInfoList =
        {
            tiers.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(tier => tier.Split(':'))
                .Select(tier => new DiscountInfo { Count = int.Parse(tier[0]), Rate = int.Parse(tier[1]) }),
        },
    };
}
