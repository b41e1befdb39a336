/*
 * Toggles wishes for one item against a test server and checks the dialog, the toasts, the stored
 * wish and the calls that follow.
 */
namespace Client.Tests.App;

using Client.Tests.Net;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Items;
using static Client.Tests.Items.ItemTable;

public sealed class WishToastTests
{
    [Theory]
    [InlineData("欲しいものに変更する", false, WishType.Wish, "欲しいものに変更しました")]
    [InlineData("欲しいものに変更する", true, WishType.Desire, null)]
    [InlineData("欲しいものから削除する", false, WishType.None, "欲しいものから削除しました")]
    [InlineData("closeButton", false, WishType.Desire, null)]
    public void The_player_decides_about_a_desired_item(string choice, bool offline, WishType expected, string? toast)
    {
        using var online = new Online(All);
        online.Join();
        online.Await(online.Master.LoadAllAsync(true));
        var phone = online.Phone;
        using var app = new OnlineApp(online);
        var wishes = online.User.Wishlist;
        wishes.ToggleWish(Hat);
        // The item is first a plain wish and then a desire, and the toast shows that the first
        // step has come through.
        Assert.True(phone.Until(() => phone.Find("欲しいものに追加されました") != null));
        wishes.ToggleDesire(Hat);
        online.Await(wishes.UpdateDesireAsync([Hat], null));
        phone.Run(3);

        // On a desired item this toggle changes nothing yet: it opens the choice that is tapped
        // below, and closing it leaves Desire.
        wishes.ToggleWish(Hat);
        phone.Run(0.5);
        if (offline) online.StopServer();
        phone.Tap(choice);
        // Where no toast is expected, the text of a successful change is looked for in vain until
        // the time is up, 30 seconds offline and 1 otherwise.
        Assert.Equal(toast != null, phone.Until(() => phone.Find(toast ?? "欲しいものに変更しました") != null, offline ? 30 : 1));
        phone.Run(0.5);
        Assert.Equal(expected, wishes.GetWishedProperty(Hat).CurrentValue);
        Assert.Null(phone.Find(choice));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Quests_are_checked_after_an_addition_and_not_after_a_removal(bool isFavorite)
    {
        using var online = new Online(All);
        online.Join();
        online.Await(online.Master.LoadAllAsync(true));
        using var app = new OnlineApp(online);

        // The same toggle adds first and removes second, so the order of these two checks matters.
        Assert.Contains("Progress", Toggle());
        Assert.DoesNotContain("Progress", Toggle());

        string Toggle()
        {
            if (isFavorite) online.User.Wishlist.ToggleFavorite(Hat);
            else online.User.Wishlist.ToggleWish(Hat);
            online.Phone.Run(1);
            return online.Calls;
        }
    }
}
