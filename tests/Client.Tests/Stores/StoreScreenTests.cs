/*
 * Tests the store screens in a running game: polling for stock, the promotion banner, the camp's
 * exchange, the item detail and the footer of a locked store. Each test starts its own game, opens
 * or calls one screen, taps it by node name or text and then checks callbacks, calls or visible
 * nodes. Waits run on the phone's time, so long spans such as 25 seconds can be checked for what
 * does not happen.
 */
namespace Client.Tests.Stores;

using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Shop;
using Varnel.Ostrel.Stores;

public sealed class StoreScreenTests
{
    const string Hat = "1003-1-041-F";

    [Fact]
    public async Task Polling_rests_under_the_confirmation_and_ends_with_the_store()
    {
        var polls = 0;
        // Sees the name of each call and counts those for stock. Interlocked and Volatile keep the
        // count right if calls come from another thread.
        using var game = await Play.InRoomAsync(call => Interlocked.Add(ref polls, call.Contains("GetStockedInfo") ? 1 : 0));
        var phone = game.Phone;
        game.App.TemporaryData.Add(TemporaryKey.SchemeParameter, "store_id=bakerystore");
        game.App.SceneHandler.LoadScene(SceneType.Shop);
        phone.Until(() => Volatile.Read(ref polls) > 0, seconds: 40);
        if (phone.Find("WebViewPopup") is not null) phone.Press("Escape");
        phone.Run(1);

        phone.Tap("allInButton");
        // The confirmation is open now. 25 seconds would be enough for two polls, as the check
        // after closing it shows.
        Assert.Equal(0, PollsIn(25));

        phone.Press("Escape");
        Assert.InRange(PollsIn(25), 2, 3);

        // The store closes while a poll is on its way.
        phone.Tap("reloadButton");
        // No time runs between the two inputs, so the answer comes only after the store has been
        // left. It must not start the polling again.
        phone.Press("Escape");
        phone.Run(2);
        Assert.Equal(0, PollsIn(25));

        // Counts only the polls begun during the given time, as the total goes on from earlier
        // steps.
        int PollsIn(int seconds)
        {
            var before = Volatile.Read(ref polls);
            phone.Run(seconds);
            return Volatile.Read(ref polls) - before;
        }
    }

    [Fact]
    public async Task The_promotions_turn_both_ways_and_a_second_set_up_replaces_the_first()
    {
        using var game = await Play.InRoomAsync();
        var phone = game.Phone;
        var shelf = phone.Result(game.App.LayerHandler.OpenAsync<ShopLineupCloset>(LayerType.Front));
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        // Promotion 9 ends right now and must not appear, which leaves 1, 2 and 3 to turn through.
        PromotionInfo[] promotions =
            [Promotion(1, now + 90_000), Promotion(9, now), Promotion(2, now + 90_000), Promotion(3, now + 90_000)];
        var tapped = new List<int>();
        // The second round must replace the first; if both stayed, there would be more than five
        // banners below.
        for (var i = 0; i < 2; i++) shelf.SetupVozi("", Color.White, bottomOffset: 0, promotions, _ => { }, tapped.Add, _ => { });

        // Starts at 1; back wraps round to 3; two steps forward pass 1 and reach 2. In the five
        // seconds afterwards the banner moves on by itself to 3, which gives 1, 3, 2, 3.
        foreach (var what in "promotion backButton promotion nextButton nextButton promotion".Split(' '))
        {
            phone.Run(0.5);
            phone.Tap(what);
        }
        phone.Run(5);
        phone.Tap("promotion");

        Assert.Equal([1, 3, 2, 3], tapped);
        Assert.Equal(5, shelf.Node.Below<ZurarOvevBannerUnit>().Count);

        static PromotionInfo Promotion(int themeId, long end) => new() { ThemeId = themeId, Term = new() { EndTime = end } };
    }

    /// <summary>
    /// The limit is 2, so one earlier purchase leaves one exchange and two leave none. Without
    /// tickets the button does nothing, though the limit would allow it.
    /// </summary>
    [Theory]
    [InlineData(1, true, 1)]
    [InlineData(1, false, 0)]
    [InlineData(2, true, 0)]
    public async Task The_camp_exchanges_only_with_tickets_and_within_the_limit(int buyCount, bool hasTickets, int exchanges)
    {
        using var game = await Play.InRoomAsync();
        var phone = game.Phone;
        var shelf = phone.Result(game.App.LayerHandler.OpenAsync<ShopLineupCloset>(LayerType.Middle));
        var item = new DisplayParam(0, game.App.Master.Item.GetOrDefault(Hat)!, userStock: 0) { Price = 30 };
        var exchanged = 0;
        var detail = new StoreItemDetail(item.Price, CurrencySprite: null, buyCount, BuyLimit: 2, StoreStock: -1)
        {
            Camp = new(ItemCategory.Fashion, "森のぼうし", hasTickets, count => exchanged += count),
        };
        shelf.SetupCampCatalog(siteUrl: "", _ => game.App.Service.ItemDetail
            .OpenForCampEvent(Hat, 1, detail, LootBoxStatusType.Normal, onClose: null).Forget());
        shelf.UpdateCampCatalogCloset(1, _ => new(item, TicketId: "", BuyLimit: 2, buyCount, Quantity: 1, Description: ""));
        phone.Run(0.5);
        Assert.Contains(buyCount < 2 ? "交換1回" : "SOLD OUT", phone.Texts());

        phone.Tap(Hat);
        // The price of 30 shows that the detail has come; only then can its button be tapped.
        phone.Until(() => phone.Find("x30") is not null, seconds: 10);
        phone.Run(0.6);
        phone.Tap("exchangeButton");

        Assert.Equal(exchanges, exchanged);
    }

    [Theory]
    [InlineData(LootBoxStatusType.Normal, 2)]
    [InlineData(LootBoxStatusType.Closed, 0)]
    public async Task A_product_is_for_sale_until_its_store_has_ended(LootBoxStatusType status, int bought)
    {
        using var game = await Play.InRoomAsync();
        var phone = game.Phone;
        var pieces = 0;
        // Neither the limit of -1 nor the infinite stock restricts the sale, so the store's status
        // alone decides.
        var detail = new StoreItemDetail(Price: 30, CurrencySprite: null, BuyCount: 0, BuyLimit: -1, StoreStock: -1)
        {
            VoziSingle = new(
                ItemCategory.Fashion, new() { Stock = -1, StockStatus = StockStatus.InfiniteStock }, PairPrice: 50, DescriptionText: "",
                OkButtonText: "", SingleButtonText: "", PairButtonText: "", new("", Show: false, new Property<int>(0)),
                count => pieces += count),
        };
        var opening = game.App.Service.ItemDetail.OpenForShop(
            new() { ItemId = Hat, Qty = 1 }, detail, isLocked: false, () => { }, invitationId: "", status, onClose: null);
        phone.Until(() => opening.IsCompleted, seconds: 10);
        phone.Run(0.6);

        phone.Tap("doubleButton");

        // The button sells a pair, so one tap gives 2 pieces, or none once the store is closed.
        Assert.Equal(bought, pieces);
    }

    [Fact]
    public async Task A_locked_store_offers_the_way_to_its_invitation_also_after_try_on_until_that_arrives()
    {
        using var game = await Play.InRoomAsync();
        var phone = game.Phone;
        var footer = phone.Result(game.App.LayerHandler.OpenAsync<ShopFooter>(LayerType.Front));
        var page = new Varnel.Ostrel.Proto.Gacha.LockedPageInfo { InvitationId = "1110-1-001-FN" };
        var price = new StorePurchasePrice(1000, 800, 20, "zu");
        footer.Setup(StoreType.BrandStoreCart, ShopCategory.Fashion, enableSpecialTab: false, 0, isLimitShop: true, price, _ => { });
        footer.SetBuyButtonActive(isActive: true, isLocked: true);
        footer.SetLimitShopPage(isLocked: true, page);

        // Going into try-on and back must not bring out the buy button or the discount while the
        // store is locked.
        footer.TryingMode(true);
        footer.TryingMode(false);
        Assert.Equal(["lockedButton"], Shown());

        footer.SetTotalDiscountLabel(StoreType.BrandStoreCart, price);
        footer.SetBuyButtonActive(isActive: true, isLocked: false);
        footer.SetLimitShopPage(isLocked: false, page);
        Assert.Equal(["executeButton", "totalDiscountRoot"], Shown());

        // Keeps the order of the names given here, so the comparison does not depend on the order
        // on the screen.
        string[] Shown() => Array.FindAll(["lockedButton", "executeButton", "totalDiscountRoot"], name => phone.Find(name) is not null);
    }
}
