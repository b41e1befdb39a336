/*
 * Checks two things about draws in the running app: hurried taps must not pay twice, and a result
 * with missing data must still reach its end, and just once. Both start from Play.InRoomAsync,
 * which brings up the game and can report the server calls.
 */
namespace Client.Tests.Gacha;

using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.Gacha;

public sealed class DrawTests
{
    [Fact]
    public async Task Taps_in_quick_succession_pay_for_one_draw()
    {
        var draws = 0;
        // Counts calls that contain TurnVozi. Interlocked keeps the count right even when calls
        // come in on different threads.
        using var game = await Play.InRoomAsync(call => Interlocked.Add(ref draws, call.Contains("TurnVozi") ? 1 : 0));
        var phone = game.Phone;
        game.App.Service.DeepLinkAction("jump/Shop/theme_id=101,gacha_id=1010");
        Assert.True(phone.Until(() => Sight.Of("lotteryButton").Any(seen => seen.TouchPoint() != null), seconds: 60));
        phone.Run(3);
        phone.Tap("lotteryButton");
        phone.Run(1);
        Assert.False(Sight.Of("tickets1").First().Node.Get<Q7Button>()!.Interactable);
        // The position is taken once beforehand, so the taps go on hitting the same spot even if
        // the button goes away.
        var button = phone.Find("money1")!.Value.Center;

        for (var frames = 0; frames < 60; frames += 2) phone.Tap(button);

        Assert.True(phone.Until(() => phone.Find("タップしてつぎへ") is not null, seconds: 30));
        Assert.Equal(1, draws);
    }

    [Theory]
    [InlineData(AnimType.Vozi)]
    [InlineData(AnimType.Zorido)]
    public async Task A_result_of_unknown_items_and_missing_art_reaches_its_end_once(AnimType type)
    {
        using var game = await Play.InRoomAsync();
        var finishes = 0;
        // Combines an item without master data, an empty second group and an animation that
        // doesn't exist.
        var items = new LotteryItems { MainItems = [[new UserItemData(null, 1, isNew: false)], []] };
        AdditiveAnim[] extras = [new() { TriggerKey = "NORMAL_ADDITIVE_1", Animation = "gachas/extras/missing" }];
        var result = new ResultParameter(type, items, SkipAllAnim: true, BgImageUrl: "", () => finishes++, extras);

        game.Phone.Finish(game.App.SceneHandler.AddSceneAsync(ShopAnimPlayer.AnimTypeToScene(type), ("param", result)));
        // Runs on well after the scene has opened, so that a second finish would be counted too.
        game.Phone.Run(15);

        Assert.Equal(1, finishes);
    }
}
