/*
 * Checks the stores from the cart to the catalog, with one player who starts each test on the same
 * Wednesday with exactly 5000 Vozi. InitializeAsync builds that world before each test and
 * DisposeAsync takes it down. Purchases go over gRPC through BuyAsync, which turns a short text
 * into a cart, while Act looks into the world directly for balances, tickets and sales. PassAsync
 * moves the clock and signs the player in again, replacing the player field, so clients must be
 * made from the field after it.
 */
namespace Varnel.Ostrel.Server.Tests.Stores;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.Stores;
using Varnel.Ostrel.Server.World;

public sealed class StoreTests : IAsyncLifetime
{
    /// <summary>
    /// The part before the underscore in a product's id is its store, which ProductAsync uses to
    /// find it.
    /// </summary>
    const string Ticket = "1102-1-001-TK", Hat = "bakerystore_01", SoldOut = "bakerystore_02", Shirt = "bakerystore_08";
    const int Purse = 5000;

    static readonly DateTimeOffset Wednesday = new(2027, 1, 13, 3, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Both fields are filled by InitializeAsync, which xUnit runs before the test's body.
    /// PassAsync later replaces the player.
    /// </summary>
    TestWorld world = null!;
    TestPlayer player = null!;

    /// <summary>
    /// Made anew on each use, so that it follows the player field to the connection of the latest
    /// sign-in.
    /// </summary>
    Proto.Store.Store.StoreClient Client => new(player.Connection);
    long Vozi => Act(call => call.Get<Wallet>(call.Me).Vozi);

    public async Task InitializeAsync()
    {
        world = await TestWorld.StartAsync(TestWorld.Built);
        world.Time.Now = Wednesday;
        player = await world.JoinAsync();
        // Tops the new player up to exactly 5000, whatever they begin with: a start of 300 gets
        // 4700 more.
        Give(Wallet.VoziId, Purse - (int)Vozi);
    }

    public async Task DisposeAsync() => await world.DisposeAsync();

    /// <summary>
    /// The reason is a part of the message expected. In an order "!" claims a breach ticket, which
    /// this player doesn't have, and "*-2" asks for a negative count. Empty entries are dropped, so
    /// the row without products sends an empty cart.
    /// </summary>
    [Theory]
    [InlineData($"{Hat} {Shirt}", 399, "価格が変わりました")]
    [InlineData($"{Hat} {SoldOut}", 600, "売り切れ")]
    [InlineData($"{Hat} {SoldOut}!", 600, "おとりおき券が足りません")]
    [InlineData($"{Hat} {Hat}", 600, "数を確認")]
    [InlineData($"{Hat} {Shirt}*-2", 100, "数を確認")]
    [InlineData($"{Hat} sodastore_01", 650, "見つかりません")]
    [InlineData("", 0, "見つかりません")]
    [InlineData("sodastore_01*3", 892, "数を確認")]
    [InlineData("nightstore_07", 180, "招待状")]
    [InlineData("honeystore_05", 100, "終了しました")]
    [InlineData("snowstore_05", 100, "終了しました")]
    [InlineData("zivstore_11", 400, "バッジ")]
    public async Task A_refused_purchase_books_nothing(string order, int price, string reason)
    {
        // Many of the carts start with a hat that could be bought by itself. Its listing must be
        // the same afterwards, which shows that a cart is booked as a whole or not at all.
        var before = await ProductAsync(Hat);

        var refusal = await Assert.ThrowsAsync<RpcException>(() => BuyAsync(order, price));

        Assert.Contains(reason, refusal.Status.Detail);
        Assert.Equal(Purse, Vozi);
        Assert.Equal(before, await ProductAsync(Hat));
    }

    [Fact]
    public async Task A_cart_takes_stock_and_a_ticket_for_what_is_sold_out_at_its_discount()
    {
        // Two tickets are given and one is left at the end, since only the sold-out product needs
        // one.
        Give(Ticket, 2);
        var stock = (await ProductAsync(Hat)).StockItemInfo.Stock.Stock;

        var reply = await BuyAsync($"{Hat} {SoldOut}! {Shirt}", 665);

        Assert.Equal(3, reply.ItemList.Count);
        // Three products are too few for the store's bonus.
        Assert.Empty(reply.BonusItemList);
        Assert.Equal(Purse - 665, Vozi);
        Assert.Equal(1, Act(call => call.Get<OwnedItem>(call.Me, Ticket).Stock));
        Assert.Equal(stock - 1, (await ProductAsync(Hat)).StockItemInfo.Stock.Stock);
        // Buying with a ticket leaves the product sold out and doesn't push its stock below
        // nothing. The whole message is compared, so no other stock field may be set.
        Assert.Equal(new StockInfo { StockStatus = StockStatus.NoStock }, (await ProductAsync(SoldOut)).StockItemInfo.Stock);
    }

    [Fact]
    public async Task A_cart_of_exactly_ten_brings_the_stores_bonus()
    {
        // Ten different products, each bought once. The number is padded to two digits, so 5
        // becomes bakerystore_05.
        int[] numbers = [5, 6, 8, 9, 10, 11, 12, 15, 17, 18];

        var reply = await BuyAsync(string.Join(' ', numbers.Select(number => $"bakerystore_{number:00}")), 1040);

        Assert.Equal(Ticket, Assert.Single(reply.BonusItemList).ItemId);
    }

    [Fact]
    public async Task A_pair_is_one_reward_and_uses_up_a_limit_until_the_next_run()
    {
        // The pair costs 510 where two singles at 300 would be 600. It also reaches the limit, so
        // one more is refused until the run two weeks later.
        var reply = await BuyAsync("sodastore_03*2", 510);
        await Assert.ThrowsAsync<RpcException>(() => BuyAsync("sodastore_03", 300));
        await PassAsync(TimeSpan.FromDays(14));
        await BuyAsync("sodastore_03", 300);

        // Both pieces come as one entry with a quantity of 2, not as two entries.
        Assert.Equal(2, Assert.Single(reply.ItemList).Qty);
    }

    /// <summary>The groups from 3000 on are rewards.</summary>
    [Fact]
    public void Whatever_is_worn_placed_or_raises_a_limit_is_sold_somewhere()
    {
        // Gather fills a fresh detail with the shops known for the item, and those left without
        // any are reported by id, so a failure names what to add. Items that raise a limit are
        // recognised by a type name ending in "MaxUp".
        var unsold = Act(call => call.Content.Items.Values
            .Where(item => item.Id[0] is '1' or '2')
            .Where(item => item.Category is ItemCategory.Fashion or ItemCategory.Pot or ItemCategory.PelorinPerfume
                || $"{item.Type}".EndsWith("MaxUp", StringComparison.Ordinal))
            .Where(item => call.Gather(call.Me, new ItemDetail { Id = item.Id }).ShopList.Count == 0)
            .Select(item => item.Id).ToList());

        Assert.Empty(unsold);
    }

    /// <summary>The group 0-0 is what a bare avatar wears.</summary>
    [Fact]
    public void The_detail_of_every_item_tells_how_to_get_it_or_what_it_is_for()
    {
        // An item fails only if it has neither a shop nor a message. Either one is enough.
        var silent = Act(call => call.Content.Items.Values
            .Where(item => !item.Id.StartsWith("0-0-", StringComparison.Ordinal))
            .Where(item => ItemService.Describe(call, item) is { ShopList.Count: 0, GetFlowMessage: "" })
            .Select(item => item.Id).ToList());

        Assert.Empty(silent);
    }

    [Fact]
    public async Task The_catalog_picks_what_is_on_sale_and_others_the_next_day()
    {
        var today = await PicksAsync();
        // This must be worked out before the clock moves, as it compares with the present time.
        // All is true for an empty list, so a picked item without any shop counts as ended too.
        var ended = Act(call => today
            .Where(id => call.Gather(call.Me, new ItemDetail { Id = id }).ShopList.All(shop => shop.EndTime <= call.Now)).ToList());
        world.Time.Now = Wednesday.AddDays(1);
        player = await world.SignInAsync(player.SignIn.Uid);

        // The three lists together hold eleven picks, and no item may appear in two of them.
        Assert.Equal(11, today.Distinct().Count());
        Assert.Empty(ended);
        Assert.NotEqual(today, await PicksAsync());

        async Task<string[]> PicksAsync()
        {
            var reply = await new Item.ItemClient(player.Connection).GetPickupItemAsync(new Empty());
            return [.. reply.TopIdList, .. reply.FashionIdList, .. reply.PotIdList];
        }
    }

    [Fact]
    public async Task A_badge_marks_the_shop_and_its_products_are_reported_as_unlocked_once()
    {
        // Read before the badge is given, to have the locked state to compare with.
        var locked = await ProductAsync("zivstore_11");
        Give("1051-1-001-BG", 1);
        // A look into another Zorido store doesn't use the news up.
        await ProductAsync("basicstore_01");

        Assert.Equal(StoreProductLockStatus.Locked, locked.LockStatus);
        Assert.Contains("zorido_store", Act(call => call.Get<Notices>(call.Me).Badges.Keys.ToList()));
        // The first look at the store after the badge reports the product as unlocked and uses the
        // news up. The notice is therefore gone in the next line, and a second look shows no lock
        // status. Another product of the same store stays locked.
        Assert.Equal(StoreProductLockStatus.Unlocked, (await ProductAsync("zivstore_11")).LockStatus);
        Assert.DoesNotContain("zorido_store", Act(call => call.Get<Notices>(call.Me).Badges.Keys.ToList()));
        Assert.Equal(StoreProductLockStatus.None, (await ProductAsync("zivstore_11")).LockStatus);
        Assert.Equal(StoreProductLockStatus.Locked, (await ProductAsync("zivstore_13")).LockStatus);
    }

    /// <summary>
    /// Each row pairs a product with the number of the one field it should raise, and by how much.
    /// </summary>
    [Theory]
    [InlineData("zivstore_30", UserMaxCountInfo.WishListMaxFieldNumber, 10)]
    [InlineData("zivstore_31", UserMaxCountInfo.CloakItemMaxFieldNumber, 20)]
    [InlineData("zivstore_46", UserMaxCountInfo.AccessoryItemMaxFieldNumber, 1)]
    [InlineData("zivstore_47", UserMaxCountInfo.HairAccessoryItemMaxFieldNumber, 1)]
    [InlineData("zivstore_48", UserMaxCountInfo.MakeupItemMaxFieldNumber, 1)]
    [InlineData("zivstore_49", UserMaxCountInfo.AlbumPhotoMaxFieldNumber, 20)]
    public async Task A_bought_raiser_lifts_its_own_limit_and_no_other(string productId, int fieldNumber, int by)
    {
        var user = new User.UserClient(player.Connection);
        var expected = await user.GetUserMaxCountInfoAsync(new Empty());
        // The field is reached through protobuf reflection, so one test serves for limits of
        // different names.
        var limit = UserMaxCountInfo.Descriptor.Fields[fieldNumber].Accessor;
        // The reply from before the purchase is turned into the expected one by raising this field
        // alone. Comparing whole messages afterwards shows that the other limits didn't move.
        limit.SetValue(expected, (int)limit.GetValue(expected) + by);
        // The raisers are paid for in Zorido, which the Vozi of the purse doesn't cover.
        Give(Wallet.ZoridoId, Purse);

        await BuyAsync(productId, (await ProductAsync(productId)).Price);

        Assert.Equal(expected, await user.GetUserMaxCountInfoAsync(new Empty()));
    }

    [Fact]
    public async Task However_often_a_player_polls_one_neighbour_at_a_time_comes_to_buy()
    {
        for (var i = 0; i < 5; i++) await Client.GetStockedInfoAsync(new StoreGetRequest { StoreId = "bakerystore" });
        await PassAsync(TimeSpan.FromMinutes(1));

        // Sales are read under 0 and not under the player's id. Five polls and a minute must add
        // up to a single unit sold over all stores.
        Assert.Equal(1, Act(call => call.All<StoreSales>(0).Sum(sales => sales.Units.Values.Sum())));
    }

    [Fact]
    public async Task An_item_is_announced_before_its_store_sells_it()
    {
        const string Coming = "2101-1-063-F";
        // The item has to be among the announced offers while its store doesn't list it yet. Four
        // days later the store does.
        Assert.Contains(Act(call => StoreRun.Announced(call).SelectMany(run => run.Offers).ToList()), offer => offer.ItemId == Coming);
        Assert.False(IsSold());

        await PassAsync(TimeSpan.FromDays(4));
        Assert.True(IsSold());

        bool IsSold() => Act(call =>
            StoreRun.Find(call, "snowstore").Detail().ProductInfoList.Any(product => product.ItemList[0].ItemId == Coming));
    }

    [Fact]
    public async Task A_wait_is_counted_and_repeated_at_home_until_the_store_opens()
    {
        var premium = new PremiumOpen.PremiumOpenClient(player.Connection);
        var listed = await Client.GetLimitedStoreListAsync(new Empty());
        var ended = await Client.GetHistoricalLimitedStoreListAsync(new StoreQueryRequest());

        var waited = await premium.PremiumOpenWaitAsync(new PremiumOpenWaitParam { StoreId = "snowstore" });

        Assert.DoesNotContain(ended.ShopInfoList, store => store.Id == "snowstore");
        // The list was read before the wait, so the count in the reply must be higher by exactly
        // this player.
        Assert.Equal(CountOf(listed.PremiumOpenInfo) + 1, CountOf(waited));
        Assert.Equal("snowstore", await WaitedAtHomeAsync());
        // The bakery store is already selling on this day, so there is nothing to wait for.
        await Assert.ThrowsAsync<RpcException>(async () => await premium.PremiumOpenWaitAsync(new() { StoreId = "bakerystore" }));
        await PassAsync(TimeSpan.FromDays(14));
        // After two weeks the home screen no longer names the store.
        Assert.Equal("", await WaitedAtHomeAsync());

        static int CountOf(PremiumOpenInfoReply reply) => reply.InfoList.Single(info => info.StoreId == "snowstore").WaitCount;
    }

    /// <summary>
    /// Runs the body as the present player and returns its result, so call.Me is that player in the
    /// tests above.
    /// </summary>
    T Act<T>(Func<Call, T> body) => world.Server.World.Act(player.Id, body);

    void Give(string itemId, int count) => Act(call => call.Give(call.Me, [new Reward { ItemId = itemId, Qty = count }], Source.Other));

    /// <summary>
    /// The clock moves first and the sign-in follows, so the new session begins at the later time.
    /// Clients made earlier still hold the old connection.
    /// </summary>
    async Task PassAsync(TimeSpan time)
    {
        world.Time.Now += time;
        player = await world.SignInAsync(player.SignIn.Uid);
    }

    async Task<string> WaitedAtHomeAsync() =>
        (await new Home.HomeClient(player.Connection).GetMyHomeInfoAsync(new Empty())).PremiumOpenWaitInfo.StoreId;

    /// <summary>
    /// Looks a product up in its store as this player sees it. For some products the look itself
    /// has an effect, as with the news of an unlocked one, so the order of such calls matters.
    /// </summary>
    async Task<ProductInfo> ProductAsync(string id) =>
        (await Client.GetDetailAsync(new StoreGetRequest { StoreId = id.Split('_')[0] }))
            .ProductInfoList.Single(one => one.ProductId == id);

    /// <param name="order">Products, each with "!" for a breach ticket or "*2" for a count.</param>
    async Task<StoreBuyReply> BuyAsync(string order, int price) => await Client.BuyAsync(new StoreBuyRequest
    {
        BuyPrice = price,
        BuyInfoList =
        {
            order.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(line => new BuyInfo
            {
                ProductId = line.Split('*', '!')[0],
                Count = line.Split('*') is [_, var count] ? int.Parse(count) : 1,
                UseBreachTicket = line.EndsWith('!'),
            }),
        },
    });
}
