/*
 * Follows one row of the theme list from the announcement of a store to its opening, on the game's
 * own clock. The row gets a store that starts in five seconds and a property for the store waited
 * for; tapping sets that property, and the texts on the phone must follow.
 */
namespace Client.Tests.Shop;

using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Shop;

public sealed class ThemeRowTests
{
    [Fact]
    public async Task An_announced_store_counts_down_and_follows_the_wait_until_it_opens()
    {
        using var game = await Play.InRoomAsync();
        var phone = game.Phone;
        var list = phone.Result(game.App.LayerHandler.OpenAsync<LootboxThemeList>(LayerType.Front));
        var start = TimeUtility.GetCurrentUnixTimestampMillis() + 5000;
        var info = new StoreInfo { Type = StoreType.LuckyBag, Id = "snowbag", Name = "雪の福袋", StartDate = start, EndDate = start + 60_000 };
        // Shared by the tap handler, which writes the store's id, and the row, which shows from it
        // whether this store is waited for.
        var waitedFor = new Property<string>("");
        list.InitTheme(new(MainCategory.Shop, [new(info, waitCount: 12)], _ => { })
        {
            HasPremiumOpenShop = true,
            PremiumWaitId = waitedFor,
            OnTapWait = id => waitedFor.Value = id,
        });
        phone.Run(1);
        Assert.Contains(phone.Texts(), text => text.EndsWith("秒後に開店", StringComparison.Ordinal));

        phone.Tap("このお店の開店を待つ");
        phone.Run(0.5);
        Assert.Contains("待機中", phone.Texts());
        Assert.Contains("お店の開店を待っています", phone.Texts());

        // With the 1.5 seconds above this makes 6.5, past the start at 5 and well before the end
        // at 65.
        phone.Run(5);
        Assert.DoesNotContain("待機中", phone.Texts());
        Assert.Contains(phone.Texts(), text => text.EndsWith("まで", StringComparison.Ordinal));
    }
}
