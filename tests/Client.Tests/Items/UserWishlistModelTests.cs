/*
 * Checks the player's wishes, desires, favourites and locks, which change on the phone at once and
 * are then confirmed or refused by the server. Notices of wishes and favourites and requests to
 * open the change screen all write into the shared list heard, so its length tells when an answer
 * has come. Where the server's own state matters, Reload drops what the phone holds and fetches it
 * again.
 */
namespace Client.Tests.Items;

using Client.Tests.Master;
using R3;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Server.Daily;
using static ItemTable;

public sealed class UserWishlistModelTests : IDisposable
{
    readonly OnlinePhone phone = new(All);
    readonly UserWishlistModel wishes;
    readonly List<string> heard = [];

    public UserWishlistModelTests()
    {
        var master = phone.StartMaster();
        phone.Await(master.LoadAllAsync(true));
        wishes = new(phone.Network, phone.Player, master.Item);
        wishes.UpdateWishObservable.Subscribe(wish => heard.Add(wish.ToString()));
        wishes.UpdateFavoriteObservable.Subscribe(favorite => heard.Add(favorite.ToString()));
        wishes.OpenChangeWishObservable.Subscribe(heard.Add);
    }

    public void Dispose() => phone.Dispose();

    /// <summary>
    /// One digit for each id in the order set, front, back, hat: "1110" means that all the hair is
    /// marked and the hat is not.
    /// </summary>
    string Favorites() => string.Concat(new[] { HairSet, FrontHair, BackHair, Hat }.Select(id => wishes.IsFavorite(id) ? "1" : "0"));

    /// <summary>What the server has after all, as a new run sees it.</summary>
    void Reload()
    {
        wishes.Reset();
        phone.Await(wishes.LoadAsync());
    }

    [Fact]
    public void Hair_is_a_favourite_as_a_whole_but_locked_by_part()
    {
        wishes.ToggleFavorite(FrontHair);
        wishes.ToggleItemLock(FrontHair);
        Assert.Equal(("1110", true), (Favorites(), wishes.GetItemLockProperty(FrontHair).CurrentValue));
        // The favourite is announced once the server has answered. The lock leaves no line in
        // heard to wait for, so one more call is made before Reload throws the phone's state away.
        phone.Until(() => heard.Count == 1);
        phone.Greet();
        Reload();

        Assert.Equal(("1110", true, false), (Favorites(), wishes.IsLocked(FrontHair), wishes.IsLocked(HairSet)));
        Assert.Equal(["True"], heard);
    }

    [Fact]
    public void What_the_server_refuses_is_taken_back()
    {
        phone.Act(call =>
        {
            // Fills the list on the server up to its limit, so that the next wish must be refused.
            for (var i = 0; i < call.Rules.Limits.WishListMax; i++) call.Edit<ItemMarks>(call.Me).Wishes.Add(new() { ItemId = $"old-{i}" });
        });
        phone.Await(wishes.LoadAsync());
        var wish = wishes.GetWishedProperty(Hat);

        wishes.ToggleWish(Hat);
        // The wish shows before the server has answered; the same property then falls back to None
        // on the refusal.
        Assert.Equal(WishType.Wish, wish.CurrentValue);
        phone.Until(() => wish.CurrentValue == WishType.None);
        // The second kind of failure is a server that does not answer at all. It is taken back for
        // the whole hair as well, and neither failure is announced.
        phone.StopServer();
        wishes.ToggleFavorite(BackHair);
        phone.Until(() => Favorites() == "0000");
        Assert.Empty(heard);
    }

    [Fact]
    public void Desires_are_tried_out_and_then_sent_or_undone()
    {
        foreach (var id in (string[])[Hat, Shirt]) wishes.ToggleWish(id);
        phone.Until(() => heard.Count == 2);

        // A desire is at first a trial on the phone, so undoing it brings the item back to a plain
        // wish without a call to the server.
        wishes.ToggleDesire(Hat);
        wishes.UndoWishPropertyTable();
        Assert.Equal(WishType.Wish, wishes.GetWishedProperty(Hat).CurrentValue);
        wishes.ToggleDesire(Shirt);
        Assert.True(phone.Await(wishes.UpdateDesireAsync([Shirt], null)));
        Reload();
        // The desired shirt still counts as a wish, which makes two wishes with one desire among
        // them.
        Assert.Equal((2, Shirt), (wishes.WishlistCount.CurrentValue, wishes.DesireList.Single().ItemId));

        heard.Clear();
        wishes.ToggleWish(Shirt);
        // Toggling the wish of a desired item does not remove it; its id is announced at once so
        // that the player can be asked.
        Assert.Equal([Shirt], heard);
        // Without isToWish the shirt does not fall back to a wish but leaves both lists, and the
        // hat alone remains.
        wishes.DeselectDesire(Shirt, isToWish: false);
        phone.Until(() => heard.Count == 2);
        Reload();
        Assert.Equal((Hat, 0), (wishes.WishList.Single().ItemId, wishes.DesireListCount.CurrentValue));
    }
}
