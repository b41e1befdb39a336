/*
 * Tests the badges that tell the player about news. Happen puts notices on the server,
 * LoadPotUpdateAsync brings them to the client as going home does, and RemoveAsync or the passing
 * of time takes them away. The constructor records additions and removals as "+Type" and "-Type",
 * which tests read through Heard.
 */
namespace Client.Tests.User;

using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;

public sealed class NoticeTests : PlayerTests
{
    readonly List<string> heard = [];

    public NoticeTests()
    {
        Online.Await(User.InitializeLoadAsync());
        Online.Await(User.Tutorial.LoadFlagForInitAsync());
        User.Notice.AddSubject.Subscribe(type => heard.Add($"+{type}"));
        User.Notice.RemoveSubject.Subscribe(type => heard.Add($"-{type}"));
    }

    string Heard
    {
        // Reading empties the list, so a check sees only what has happened since the one before.
        get
        {
            var text = string.Join(' ', heard);
            heard.Clear();
            return text;
        }
    }

    [Fact]
    public void Badges_come_with_the_home_and_go_when_seen_or_over()
    {
        var soon = Online.Clock.GetUtcNow().AddMinutes(5).ToUnixTimeMilliseconds();
        Happen(call =>
        {
            call.Notify(call.Me, NoticeKey.Giftbox);
            call.Notify(call.Me, NoticeKey.Friend, soon);
            call.Notify(call.Me, NoticeKey.PnFriend);
        });
        Assert.NotNull(Online.Await(User.LoadPotUpdateAsync()));
        User.Notice.Add(NoticeType.Dressup, DateTime.MaxValue);
        // Three notices came from the server, but PnFriend raises no badge; Dressup was added on
        // the client.
        Assert.Equal("+Giftbox +Friend +Dressup", Heard);
        Assert.False(User.Notice.Exists(NoticeType.PeloraNoteFriend));

        Online.Log.Clear();
        // Dressup is known only to the client and Visitor isn't there at all, so nothing is sent
        // and the task is complete at once. Giftbox came from the server and costs one "Remove"
        // call.
        var first = User.Notice.RemoveAsync(NoticeType.Dressup, NoticeType.Visitor);
        Assert.True(first.IsCompleted);
        Online.Await(User.Notice.RemoveAsync(NoticeType.Giftbox));
        Assert.Equal(("-Dressup -Giftbox", "Remove"), (Heard, Online.Calls));

        // Six minutes go past the five that the Friend badge was given. It is dropped when
        // TimeUtility updates, without a request.
        Online.PassTime(TimeSpan.FromMinutes(6));
        TimeUtility.Update();
        Assert.Equal("-Friend", Heard);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_badge_that_came_with_what_the_player_has_seen_is_gone_at_home(bool isHome)
    {
        Happen(call => call.Notify(call.Me, NoticeKey.Giftbox));
        User.NoticeEntity.SetDirty(isShown: isHome);
        // The client hasn't loaded the badge yet when it is removed, and the load that follows
        // must not bring it up.
        Online.Await(User.Notice.RemoveAsync(NoticeType.Giftbox));
        Online.Await(User.LoadPotUpdateAsync());

        Assert.False(User.Notice.Exists(NoticeType.Giftbox));
    }

    [Fact]
    public void The_first_arrival_of_a_day_is_told_once()
    {
        Online.Await(User.LoadPotUpdateAsync());
        Online.Phone.Run(0.3);
        Online.Await(User.LoadPotUpdateAsync());
        Online.PassTime(TimeSpan.FromDays(31));
        // Drops the calls of the first two loads, so "TodayInit" must come from the one 31 days
        // later.
        Online.Log.Clear();
        Online.Await(User.LoadPotUpdateAsync());

        Assert.Contains("TodayInit", Online.Calls);
    }
}
