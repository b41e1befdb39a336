/*
 * Opens the item detail popup in its variants, for gifts, desires, the tree, the flea market and
 * shops, and checks what its buttons do. Most tests use an ItemPhone, whose Hear gives callbacks
 * that note a word in Heard, so a test can tell which button got through and whether the popup
 * closed. Runs of 0.6 seconds let the popup finish opening before it is read. One test needs no
 * popup and checks the shop choice directly on ItemDetailShopDisplayInfo.
 */
namespace Client.Tests.Inventory;

using Client.Tests.Framework;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.MonthTotalBonus;
using Varnel.Ostrel.Shop;
using Varnel.Ostrel.Stores;
using static Client.Tests.Items.ItemTable;

public sealed class ItemDetailTests
{
    /// <summary>
    /// A single hat can't be given, as one copy is always kept; two leave one to spare. The dress
    /// may be given but not recycled, and the shirt the reverse, so its gift button bears another
    /// label and does nothing even at 5.
    /// </summary>
    [Theory]
    [InlineData(Hat, 0, "ギフトを贈る", false, false)]
    [InlineData(Hat, 1, "ギフトを贈る", false, false)]
    [InlineData(Hat, 2, "ギフトを贈る", true, true)]
    [InlineData(Dress, 2, "ギフトを贈る", true, false)]
    [InlineData(Shirt, 5, "ギフト出来ません", false, true)]
    public void Only_a_spare_copy_can_be_given_or_recycled(string id, int stock, string label, bool gives, bool recycles)
    {
        using var game = new ItemPhone();
        // For a stock of 0 no entry is made, so the popup also has to cope with an item that the
        // player has never had.
        if (stock > 0) game.Online.User.OwnItem.Upsert(id, stock);

        game.Detail.OpenForGift(id, game.Hear("give"), game.Hear("recycle"));
        game.Phone.Run(0.6);
        Assert.Equal(recycles, game.Shows("recycleButton"));
        game.Tap(label);

        Assert.Equal(gives ? ["give"] : [], game.Heard);
        // The popup closes only when the gift goes ahead; after a refused tap it stays open.
        Assert.Equal(gives, game.Popup == null);
    }

    [Theory]
    [InlineData("はい", true)]
    [InlineData("いいえ", false)]
    public void A_locked_item_is_given_only_after_the_player_has_unlocked_it(string answer, bool gives)
    {
        using var game = new ItemPhone();
        var user = game.Online.User;
        var world = game.Online.Server.World;
        // Upsert sets the client's count, so the server's player is given the same two hats to
        // keep both sides in agreement.
        world.Act(
            world.Act(0, call => Varnel.Ostrel.Server.Player.Players.Find(call, user.Account.Mycode)),
            call => call.Give(call.Me, [new Reward { ItemId = Hat, Qty = 2 }], Varnel.Ostrel.Server.World.Source.Other));
        user.OwnItem.Upsert(Hat, 2);
        user.Wishlist.ToggleItemLock(Hat);

        game.Detail.OpenForGift(Hat, game.Hear("give"), onTapRecycle: null);
        game.Tap("okButton");
        // On a locked item the button first asks about the lock, so nothing may be heard until the
        // player has answered.
        Assert.Empty(game.Heard);
        game.Tap(answer);

        Assert.Equal(gives ? ["give"] : [], game.Heard);
        Assert.Equal(!gives, user.Wishlist.IsLocked(Hat));
        Assert.Equal(gives, game.Popup == null);
    }

    [Fact]
    public void A_reused_popup_serves_only_its_last_item_and_variant()
    {
        using var game = new ItemPhone();
        // Four openings follow one another on the same popup, so texts and callbacks of the
        // earlier ones could linger.
        game.Detail.OpenForVoziShopBonusItem(MonthBonusType.Exp, "経験値2倍");
        game.Phone.Run(0.6);
        game.Detail.OpenForDesire(Shirt, game.Heard.Add);
        // In the desire variant this button hands the shirt's id to the callback and makes no
        // wish, as the final wish list shows.
        game.Tap("wishButton");
        game.Detail.OpenForPeloraTree(Bed, "選ぶ", game.Hear("bed"));
        game.Phone.Run(0.6);
        game.Detail.OpenForPeloraTree(Hat, "選ぶ", game.Hear("hat"));

        // The same button now wishes for the hat, which raises the shown count to 1. The bed's
        // callback must be gone, so only hat is heard.
        game.Tap("wishButton");
        Assert.True(game.Shows("1"));
        game.Tap("選ぶ");

        Assert.Equal([Shirt, "hat"], game.Heard);
        Assert.Equal([Hat], game.Online.User.Wishlist.WishList.Select(wish => wish.ItemId));
    }

    [Fact]
    public void The_players_own_wish_is_counted_once()
    {
        using var game = new ItemPhone();
        // The wish is made before the opening, so it could be counted both in the loaded total and
        // as the player's own. The count must read 1, and the tap that takes the wish back must
        // bring it to 0.
        game.Online.User.Wishlist.ToggleWish(Hat);
        game.Detail.Open(Hat, allowGotoShop: true);
        game.Phone.Run(0.6);
        Assert.True(game.Shows("1"));

        game.Tap("wishButton");

        Assert.True(game.Shows("0"));
        Assert.Equal(WishType.None, game.Online.User.Wishlist.GetWishedProperty(Hat).CurrentValue);
    }

    [Fact]
    public void A_reply_that_comes_after_the_scene_was_left_opens_nothing()
    {
        using var game = new ItemPhone();
        game.Detail.Open(Hat, allowGotoShop: true);
        // No time has run since the opening, so the scene is left before the reply is handled.
        game.App.Service.LoadingScene(true);
        game.Phone.Run(1);

        Assert.Null(game.Popup);
    }

    /// <summary>
    /// Both ends of the range, 100 and 500,000, are accepted. For a price outside it, or text that
    /// is no number, the callback is not called and the price stays null.
    /// </summary>
    [Theory]
    [InlineData("99", null)]
    [InlineData("100", 100)]
    [InlineData("500000", 500_000)]
    [InlineData("500001", null)]
    [InlineData("-", null)]
    public void A_listing_takes_only_a_price_within_its_range(string typed, int? listed)
    {
        using var game = new ItemPhone();
        int? price = null;
        game.Detail.OpenForDisplayFleaMarketItem(
            new() { Id = Hat }, 100, 500_000, 0, 0, isInteractable: true, isButtonActive: true, isChangePrice: false, ok => price = ok);
        Type("123456");
        game.Phone.Press("Enter");
        game.Phone.Run(0.1);
        Assert.True(game.Shows("123,456"));

        // The tap ends the typing, and counts only if the price is right.
        Type(typed);
        game.Tap("確認する");

        Assert.Equal(listed, price);

        void Type(string text)
        {
            game.Tap("fleaMarketPriceInput");
            // Six presses erase the longest text typed before, 123456.
            for (var i = 0; i < 6; i++) game.Phone.Press("Backspace");
            game.Phone.Type(text);
        }
    }

    [Theory]
    [InlineData(Hat, true)]
    [InlineData(Vozi, false)]
    public void The_note_search_is_offered_for_goods_while_somebody_listens(string id, bool offered)
    {
        using var game = new ItemPhone();
        var master = game.Item(id).Master!;
        game.Online.Player.UpdateLevel(new() { Level = 50 }, null, 0);
        // The level is raised first, so None here results from the missing listener and not from
        // the player's level.
        Assert.Equal(DetailSearch.None, game.Detail.GetSearchType(master));

        using var listening = game.Detail.SearchNoteObservable.Subscribe(game.Heard.Add);
        game.Detail.Open(id, allowGotoShop: true);
        game.Phone.Run(0.6);
        Assert.Equal(offered, game.Shows("findNoteButton"));
        if (!offered) return;

        game.Tap("findNoteButton");
        Assert.Equal([id], game.Heard);
        // The search replaces the detail: the listener gets the id and the popup closes.
        Assert.Null(game.Popup);
    }

    /// <param name="ends">Days from now at which the shops a, b and so on close; 0 is no end.</param>
    [Theory]
    [InlineData(StoreType.Gacha, new[] { -1, 3, 9 }, "theme_id=b,gacha_id=sub")]
    [InlineData(StoreType.ZoridoGacha, new[] { 3 }, "theme_id=a,gacha_id=sub")]
    [InlineData(StoreType.LuckyBagChoice, new[] { -5, -2, -2, -7 }, "lucky_shop_id=c,InvalidTerm")]
    [InlineData(StoreType.BrandStoreCart, new[] { 0 }, "store_id=a")]
    [InlineData(StoreType.ZoridoStore, new[] { 0, 5 }, "zorido_store_id=a,category=pot")]
    [InlineData(StoreType.CampEvent, new[] { -1 }, ",InvalidTerm")]
    public void The_shop_named_is_the_first_open_one_or_the_last_to_close(StoreType type, int[] ends, string scheme)
    {
        using var phone = Headless.Start();
        // The clock is pinned to Released, so the day counts of a case fall before or after it
        // whenever the test runs.
        TimeUtility.UpdateServerTime(Released);
        // Shops are named a, b, c by position. With ends -1, 3, 9 the first is closed, so b is
        // chosen. With -5, -2, -2, -7 all are closed, and c wins the tie for the latest end.
        var shops = ends.Select((days, i) => new ShopDetailInfo
        {
            StoreType = type,
            MainId = $"{(char)('a' + i)}",
            SubId = "sub",
            EndTime = days == 0 ? 0 : Released + days * TimeSpan.MillisecondsPerDay,
        });

        var info = new ItemDetailShopDisplayInfo(new() { Category = ItemCategory.Pot }, true, [.. shops], false, false, false);

        // The clock is static, so it is put back before the assertion; a failure would otherwise
        // leave it shifted for later tests.
        TimeUtility.Reset();
        Assert.Equal(scheme, info.Scheme);
    }

    [Theory]
    [InlineData("はい", SceneType.Shop, "theme_id=7,gacha_id=g")]
    [InlineData("いいえ", SceneType.Pot, null)]
    public void The_shop_button_leaves_the_scene_only_with_the_players_consent(string answer, SceneType scene, string? scheme)
    {
        using var game = new ItemPhone();
        var gacha = new ShopDetailInfo { StoreType = StoreType.Gacha, MainId = "7", SubId = "g" };
        var detail = new ItemDetail { Id = Hat, ShopList = { gacha } };
        game.Detail.Open(game.Item(Hat).Master!, detail);

        game.Tap("ショップへ");
        // Consent changes the scene and leaves the shop's parameters in TemporaryData for it. A
        // refusal must do neither.
        game.Tap(answer);

        Assert.Equal(scene, game.Online.Scene);
        Assert.Equal(scheme, game.Online.TemporaryData.Get<string>(TemporaryKey.SchemeParameter));
    }

    [Fact]
    public void A_store_learns_that_the_detail_of_its_product_has_not_opened()
    {
        using var game = new ItemPhone();
        // The planned refusal makes the detail request fail.
        game.Online.Server.World.Mishaps.Plan("GetDetailInfo", Varnel.Ostrel.Server.World.Mishap.Refused);
        var detail = new StoreItemDetail(Price: 30, CurrencySprite: null, BuyCount: 0, BuyLimit: 0, StoreStock: -1);

        var opening = game.Detail.OpenForShop(
            new() { ItemId = Hat, Qty = 1 }, detail, isLocked: false, () => { }, invitationId: "", LootBoxStatusType.Normal,
            onClose: null);

        // With onClose null, the returned value is how the store learns of the failure.
        Assert.False(game.Phone.Result(opening));
    }
}
