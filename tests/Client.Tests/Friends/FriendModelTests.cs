/*
 * Checks how FriendModel pages, filters, orders and marks its lists against a test server that can
 * be stopped and started. Start loads the master data, creates the wanted number of players with
 * one friend status and returns a fresh model. Tests then change the server's side with phone.Act
 * and the client's side through the model. Many of the expected counts rest on pages of 50 rows.
 */
namespace Client.Tests.Friends;

using Client.Tests.Master;
using Varnel.Ostrel;
using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Settings;

public sealed class FriendModelTests
{
    static readonly FriendFilterParam harvest = new() { Help = FriendFilterHelp.AvailableForHarvest };

    [Fact]
    public void A_list_pages_to_its_end_after_a_row_has_gone_and_a_page_has_failed()
    {
        using var phone = new OnlinePhone();
        var model = Start(phone, FriendStatus.Accepting, players: 70);
        phone.Await(model.LoadListAsync(FriendListType.Accepting));
        // The first page holds 50 of the 70 rows, and one rejection leaves 49. The failed reload
        // must keep these 49, and the next one must bring the other 20 without skipping a row,
        // which makes 69.
        phone.Await(model.RequestRejectAsync(model.GetData(3)!.User.MyCode));

        phone.StopServer();
        Assert.Equal(49, phone.Await(model.ReloadListAsync()));
        phone.RestartServer();

        Assert.Equal(69, phone.Await(model.ReloadListAsync()));
        Assert.False(model.HasMore);
    }

    [Fact]
    public void A_list_pages_on_after_all_its_loaded_rows_have_gone()
    {
        using var phone = new OnlinePhone();
        var model = Start(phone, FriendStatus.Accepting, players: 53);
        // Rejecting row 0 until there is none empties the first 50 of 53 rows, though 3 remain on
        // the server.
        phone.Await(model.LoadListAsync(FriendListType.Accepting));
        while (model.GetData(0) is { } row) Assert.True(phone.Await(model.RequestRejectAsync(row.User.MyCode)));

        phone.StopServer();
        phone.Await(model.ReloadListAsync());
        phone.RestartServer();

        // Neither an empty list nor the failed reload may count as the end, or the last 3 rows
        // would be out of reach.
        Assert.True(model.HasMore);
        Assert.Equal(3, phone.Await(model.ReloadListAsync()));
        Assert.False(model.HasMore);
    }

    [Fact]
    public void The_friends_of_a_tree_come_anew_after_a_pull_past_their_end()
    {
        using var phone = new OnlinePhone();
        var model = Start(phone, FriendStatus.Friend, players: 2);
        string[] trees = [];
        // Gathers the trees in the friends' rooms, so that the list asked for by tree holds both
        // friends.
        phone.Act(call => trees = [.. Friendships.All(call).Select(side => call.Get<RoomLayout>(side.Other).ItemIn(ItemType.Tree)).Distinct()]);
        Assert.Equal(2, phone.Await(model.LoadListAsync(trees)));

        // Both rows are loaded and no page is left, so the reload has to fetch the list from its
        // start. Merely adding a page would keep the lost friend and give 2.
        phone.Act(call => Friendships.Set(call, Friendships.All(call).First().Other, FriendStatus.NoneFriend));
        Assert.Equal(1, phone.Await(model.ReloadListAsync()));
    }

    [Fact]
    public void A_late_page_stays_out_of_the_list_that_has_replaced_its_own()
    {
        using var phone = new OnlinePhone();
        var model = Start(phone, FriendStatus.Friend, players: 3);

        // Left running on purpose, so that the second list replaces it before its page arrives.
        // All three players are friends and none is applying, so a single row would have come from
        // the late page.
        var late = model.LoadListAsync(FriendListType.Friend);
        phone.Await(model.LoadListAsync(FriendListType.Applying));

        Assert.True(late.IsCanceled);
        Assert.Equal(0, model.CurrentDataCount);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_friend_list_has_its_own_filter_again_after_a_tag_list(bool save)
    {
        using var phone = new OnlinePhone();
        var model = Start(phone, FriendStatus.Friend, players: 1);
        phone.Await(model.LoadListAsync(FriendListType.Friend));
        // An unsaved filter comes first, so the test also shows that the latest one returns and
        // not an earlier one.
        model.UpdateFilter(new() { CoordeTreeFilterText = "earlier" }, save: false);
        model.UpdateFilter(harvest, save);

        model.FilterTag = FriendTagID.Tag1;
        phone.Await(model.LoadListAsync(FriendListType.FriendTagFilter, loadFilterCache: false));
        // The tag list must not take over the friend list's filter. Back in the friend list, both
        // the filter and whether it was saved must be as before.
        Assert.False(model.IsFiltering);
        phone.Await(model.LoadListAsync(FriendListType.Friend, loadFilterCache: false));

        Assert.Equal(harvest, model.FilterParam.Value);
        Assert.Equal(save, model.IsFilterSaved);
    }

    [Fact]
    public void An_order_of_all_defaults_is_remembered_and_shared_with_the_picker()
    {
        using var phone = new OnlinePhone();
        var model = Start(phone, FriendStatus.Friend, players: 1);
        phone.Await(model.LoadListAsync(FriendListType.Friend));
        model.OrderParam.Value = new() { Type = FriendOrderType.FriendDesc };

        // The list for sending has an order of its own, which must not replace the one chosen for
        // friends. The picker then has to show the friends' order.
        phone.Await(model.LoadListAsync(FriendListType.SendVozi));
        Assert.Equal(FriendOrderType.FriendpointDesc, model.OrderParam.Value.Type);
        phone.Await(model.LoadListAsync(FriendListType.FriendSelect));
        Assert.Equal(FriendOrderType.FriendDesc, model.OrderParam.Value.Type);
    }

    [Fact]
    public void Visits_are_new_after_a_failure_and_on_further_pages_too_but_not_at_the_next_look()
    {
        using var phone = new OnlinePhone();
        var model = Start(phone, FriendStatus.Friend, players: 60);
        phone.Act(call => call.Edit<Footprints>(call.Me).Visits =
            [.. Friendships.All(call).Select(side => new Footprints.Footprint(side.Other, call.Now - 1000, TreeActionType.Water))]);

        // The first look fails, and it must not use up the visits' newness.
        phone.StopServer();
        phone.Await(model.LoadListAsync(FriendListType.Visitor));
        phone.RestartServer();

        phone.Await(model.LoadListAsync(FriendListType.Visitor));
        // One visit goes and another comes between two pages, so 60 - 1 + 1 rows are expected. As
        // the rows shift on the server, paging by a plain offset could repeat one, hence the check
        // for distinct codes.
        phone.Await(model.DeleteAsync(model.GetData(1)!.User.MyCode));
        phone.Act(call => Footprints.Leave(call.As(Players.Open(call).Owner), call.Me, TreeActionType.Water));
        Assert.Equal(60, phone.Await(model.ReloadListAsync()));
        Assert.Distinct(Enumerable.Range(0, 60).Select(row => model.GetData(row)!.User.MyCode));
        // Row 59 lies on the second page, which must still count as the same look as the first.
        Assert.True(model.GetData(59)!.NewBadge);

        // Loading the list again is the next look: row 2 has lost its badge while row 1 still has
        // one.
        phone.Await(model.LoadListAsync(FriendListType.Visitor));
        Assert.True(model.GetData(1)!.NewBadge);
        Assert.False(model.GetData(2)!.NewBadge);
    }

    /// <summary>
    /// The master data has to be loaded before the model is built on master.Item. Every player is a
    /// new one, set to the same status towards the caller.
    /// </summary>
    static FriendModel Start(OnlinePhone phone, FriendStatus status, int players)
    {
        var master = phone.StartMaster();
        phone.Await(master.LoadAllAsync(true));
        phone.Act(call =>
        {
            for (var i = 0; i < players; i++) Friendships.Set(call, Players.Open(call).Owner, status);
        });
        var yells = new YellModel(phone.Network, new UserItemModel(phone.Network, master.Item));
        return new(phone.Network, master.Item, phone.Prefs, new TemporaryData(), new NoNotices(), yells, visitScene: false);
    }

    /// <summary>
    /// Has no notices and never reports one, so the lists are tested without them.
    /// </summary>
    sealed class NoNotices : IUserNoticeModel
    {
        public R3.Observable<NoticeType> AddSubject => R3.Observable.Never<NoticeType>();
        public R3.Observable<NoticeType> RemoveSubject => AddSubject;
        public bool Exists(NoticeType key) => false;
        public Task LoadAsync(bool force) => Task.CompletedTask;
        public void Expect(long time) { }
        public Task RemoveAsync(params NoticeType[] keys) => Task.CompletedTask;
        public void Add(NoticeType key, DateTime expireTime) { }
    }
}
