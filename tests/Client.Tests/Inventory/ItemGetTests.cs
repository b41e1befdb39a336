/*
 * Drives the item presentation screens on a headless phone and checks what the player sees and
 * when the caller is called back. A test builds an ItemPhone, starts a presentation with a
 * callback from Hear, lets time pass with Phone.Run and goes on with Back, a tap or a scene
 * change. Heard then holds the callbacks that ran, so comparing it with a single "done" also
 * catches a second call. The lengths of the runs matter, since they decide which stage of an
 * animation an input meets.
 */
namespace Client.Tests.Inventory;

using System.Numerics;
using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Inventory;
using static Client.Tests.Items.ItemTable;

public sealed class ItemGetTests
{
    /// <summary>
    /// Whether NEW, a count and a unit are shown depends on the kind of item, although
    /// ItemPhone.Item marks them all as new. Three fruits give a name without a count, and an
    /// amount of 300 in Vozi gives "300zu" without NEW.
    /// </summary>
    [Theory]
    [InlineData(Dress, 3, false, "あおドレス x3 NEW")]
    [InlineData(Dress, 3, true, "あおドレス 3個 NEW")]
    [InlineData(Hat, 1, false, "赤いぼうし NEW")]
    [InlineData(Fruit, 3, false, "もも NEW")]
    [InlineData(Vozi, 300, false, "300zu")]
    [InlineData(GachaTicket, 2, false, "ガチャ券 2枚")]
    [InlineData(CloakSpace, 5, false, "クロークわく +5")]
    public void A_presentation_ends_with_name_and_count_and_then_holds_still(string id, int amount, bool asGift, string expected)
    {
        using var game = new ItemPhone();
        if (asGift) game.Get.PlayGetForGift(game.Item(id, amount), game.Hear("done"), canGotoShop: false);
        else game.Get.PlayGet(game.Item(id, amount), game.Hear("done"));
        game.Phone.Run(0.5);
        // This early Back meets the running animation and must not end the presentation: Heard is
        // still empty 8 seconds later, and the next Back brings the callback.
        game.Back();
        game.Phone.Run(8);

        // Except takes out the headings and the tap hint and, being a set operation, also merges
        // equal texts. Splitting at spaces and sorting make the check independent of how the words
        // are spread over labels and in which order.
        var shown = game.Phone.Texts().Except(["やったね！", "レア！", "スーパーレア！", "タップしてつぎへ"]);
        Assert.Equal(expected.Split(' ').Order(), shown.SelectMany(text => text.Split(' ')).Order());
        Assert.Empty(game.Heard);
        game.Back();
        Assert.Equal(["done"], game.Heard);
    }

    [Fact]
    public void A_sequence_shows_its_items_one_by_one_and_skips_rejected_ones()
    {
        using var game = new ItemPhone();
        // The entry made by new() has no item to show and must not cost a Back of its own, so two
        // Backs finish this list of three.
        game.Get.PlayGet([game.Item(Hat), new(), game.Item(Bed)], game.Hear("done"));

        foreach (var (shown, absent) in new[] { ("赤いぼうし", "ベッド"), ("ベッド", "赤いぼうし") })
        {
            game.Phone.Run(2);
            Assert.True(game.Shows(shown));
            Assert.False(game.Shows(absent));
            Assert.Empty(game.Heard);
            game.Back();
        }
        Assert.Equal(["done"], game.Heard);
    }

    [Fact]
    public void A_sequence_does_not_follow_the_player_into_the_next_scene()
    {
        using var game = new ItemPhone();
        game.Get.PlayGet([game.Item(Hat), game.Item(Bed)], game.Hear("done"));
        game.Phone.Run(1);

        game.App.Service.LoadingScene(true);
        // Clearing the layer takes the hat away while the bed still waits. That must not count as
        // the player going on, or the bed would open in the next scene.
        game.Phone.Finish(game.App.LayerHandler.ClearLayerAsync(LayerType.Front));
        game.Phone.Run(1);

        Assert.False(game.App.LayerHandler.HasAnySublayer(LayerType.Front));
    }

    [Fact]
    public void A_rate_up_item_that_is_still_shown_in_the_next_scene_closes_at_a_tap()
    {
        using var game = new ItemPhone();
        game.Get.PlayGet(game.Item(ItemPhone.RateUp), game.Hear("done"));
        game.Phone.Run(2);

        game.App.Service.LoadingScene(true);
        // Nothing clears the front layer here, so the item has to close through this Back alone.
        game.Back();

        Assert.False(game.App.LayerHandler.HasAnySublayer(LayerType.Front));
    }

    [Fact]
    public void Goods_of_a_late_payment_can_be_tapped_away_while_a_guide_keeps_the_back_key()
    {
        using var game = new ItemPhone();
        game.App.LayerHandler.SetIgnoreBack(true);
        game.Get.PlayGet(game.Item(Hat), game.Hear("done"));
        game.Phone.Run(2);
        // The back key is ignored now, so the presentation has to end through a touch on the
        // screen.
        game.Phone.Tap(new Vector2(375, 1100));
        game.Phone.Run(1);

        Assert.Equal(["done"], game.Heard);
    }

    [Fact]
    public void A_pair_with_an_unknown_item_presents_the_other_alone()
    {
        using var game = new ItemPhone();
        // The table has no item "unknown", so the pair has one item to present and a single Back
        // must end it.
        game.Get.PlayBivar([game.Item("unknown"), game.Item(Hat)], game.Hear("done"));
        game.Phone.Run(3);
        game.Back();

        Assert.Equal(["done"], game.Heard);
    }

    [Fact]
    public void A_screen_that_cannot_open_is_reported_and_lets_the_caller_go_on()
    {
        using var game = new ItemPhone();
        List<Exception> failures = [];
        // The event is static and outlives the test, so the handler is taken off again below.
        // Delegates made from the same list and method are equal, which is why -= finds this one.
        Engine.Loop.Failed += failures.Add;

        // Outside a scene there is no scene layer.
        game.Get.PlayGet(game.Item(Hat), LayerType.Scene, game.Hear("done"));
        game.Phone.Run(1);
        Engine.Loop.Failed -= failures.Add;

        Assert.Single(failures);
        Assert.Equal(["done"], game.Heard);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(0)]
    [InlineData(5)]
    public void A_lottery_prize_of_any_rank_calls_back_once_and_stays_open(int rank)
    {
        using var game = new ItemPhone();
        game.Get.PlayGetForEventTicketLottery(rank, showStar: false, game.Item(Hat), game.Hear("done"));
        game.Phone.Run(3);
        game.Back();
        game.Back();
        // Two Backs must leave the prize on screen. Heard is compared after the layer has been
        // cleared, so a further call made on closing would show up as a second "done".
        Assert.True(game.Shows("赤いぼうし"));

        game.Phone.Finish(game.App.LayerHandler.ClearLayerAsync(LayerType.Back));
        game.Phone.Run(0.5);
        Assert.Equal(["done"], game.Heard);
    }

    [Fact]
    public void A_rate_up_item_whose_theme_cannot_be_had_still_ends()
    {
        using var game = new ItemPhone();
        // The server is told to refuse this call. The player gets one popup about it, and the
        // presentation must still close and call back.
        game.Online.Server.World.Mishaps.Plan("RatioChangeItemPopup", Varnel.Ostrel.Server.World.Mishap.Refused);
        game.Get.PlayGet(game.Item(ItemPhone.RateUp), game.Hear("done"));
        game.Phone.Run(2);
        game.Back();
        game.Phone.Run(1);

        Assert.Single(game.Online.Popups);
        Assert.Equal(["done"], game.Heard);
        Assert.Null(game.App.LayerHandler.Find<ItemGetLayer>());
    }

    [Fact]
    public void A_pair_is_presented_as_its_rarer_item_deserves()
    {
        using var game = new ItemPhone();
        game.Get.PlayBivar([game.Item(Shirt), game.Item(Dress)], game.Hear("done"));
        game.Phone.Run(1);
        game.Back();
        game.Phone.Run(2);
        // The shirt is Normal and the dress SuperRare, so the heading follows the dress although
        // the shirt comes first in the pair.
        Assert.True(game.Shows("スーパーレア！"));
        Assert.Empty(game.Heard);

        game.Back();
        Assert.Equal(["done"], game.Heard);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_back_key_confirms_a_list_but_not_a_thank_you(bool isThankYou)
    {
        using var game = new ItemPhone();
        var list = game.Online.Await(game.App.LayerHandler.OpenAsync<ItemGetMultiLayer>());
        if (isThankYou) list.SetupForThankyou([[game.Item(Hat, 3), game.Item(Bed)]], game.Hear("confirm"));
        else list.SetupForGet([[game.Item(Hat, 3), game.Item(Bed)]], game.Hear("confirm"));
        game.Phone.Run(0.6);
        // The heading reads 1 although the single entry holds two kinds of item and four pieces.
        Assert.True(game.Shows("- 1アイテム -"));
        Assert.True(game.Shows("赤いぼうし 3個"));

        game.Back();

        Assert.Equal(isThankYou ? [] : ["confirm"], game.Heard);
    }

    /// <summary>
    /// Seven is the limit for draws, not for cells: 9 draws of one item leave 2 + 3 + 2 = 7 cells,
    /// while 7 draws of two items show 4 + 4 + 4 + 2 = 14.
    /// </summary>
    [Theory]
    [InlineData(1, 9, "2 3 2")]
    [InlineData(1, 3, "2 1")]
    [InlineData(2, 7, "4 4 4 2")]
    public void Draws_are_revealed_in_rows_of_at_most_seven(int perDraw, int draws, string rows)
    {
        using var game = new ItemPhone();
        var result = game.Online.Await(game.App.LayerHandler.OpenAsync<LootboxLotteryResultLayer>());
        // Chunk cuts the flat list into draws: with 2 items in each of 7 draws, 14 items become 7
        // arrays of 2.
        result.Play([.. Enumerable.Repeat(game.Item(Shirt), perDraw * draws).Chunk(perDraw)], game.Hear("done"));
        game.Phone.Run(2.3);
        Assert.Empty(game.Heard);
        game.Phone.Run(1.5);

        var cells = result.Node.Below<LootboxLotteryResultItem>();
        // Cells with the same parent node form a row, so counting by parent gives the row lengths.
        Assert.Equal(rows, string.Join(' ', cells.CountBy(cell => cell.Node.Parent!).Select(row => row.Value)));
        Assert.All(cells, cell => Assert.Equal(1, cell.Node.Scale.X, 0.01));
        Assert.Equal(["done"], game.Heard);
    }
}
