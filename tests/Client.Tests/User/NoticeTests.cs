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
        Assert.Equal("+Giftbox +Friend +Dressup", Heard);
        Assert.False(User.Notice.Exists(NoticeType.PeloraNoteFriend));

        Online.Log.Clear();
        var first = User.Notice.RemoveAsync(NoticeType.Dressup, NoticeType.Visitor);
        Assert.True(first.IsCompleted);
        Online.Await(User.Notice.RemoveAsync(NoticeType.Giftbox));
        Assert.Equal(("-Dressup -Giftbox", "Remove"), (Heard, Online.Calls));

        Online.PassTime(TimeSpan.FromMinutes(6));
        TimeUtility.Update();
        Assert.Equal("-Friend", Heard);
    }

    [Fact]
    public void A_badge_goes_also_if_it_comes_with_what_the_player_sees()
    {
        Happen(call => call.Notify(call.Me, NoticeKey.Giftbox));
        var coming = User.Notice.LoadAsync(force: true);
        Online.Await(User.Notice.RemoveAsync(NoticeType.Giftbox));
        Online.Await(coming);

        Assert.False(User.Notice.Exists(NoticeType.Giftbox));
    }

    [Fact]
    public void What_has_come_and_been_seen_away_from_home_has_no_badge_there()
    {
        Happen(call => call.Notify(call.Me, NoticeKey.FleaMarketSales));
        User.NoticeEntity.SetDirty(isShown: false);
        Online.Await(User.Notice.RemoveAsync(NoticeType.FleaMarketSales));
        Online.Await(User.LoadPotUpdateAsync());

        Assert.False(User.Notice.Exists(NoticeType.FleaMarketSales));
    }

    [Fact]
    public void The_first_arrival_of_a_day_is_told_once()
    {
        Online.Await(User.LoadPotUpdateAsync());
        Online.Phone.Run(0.3);
        Online.Await(User.LoadPotUpdateAsync());
        Online.PassTime(TimeSpan.FromDays(31));
        Online.Log.Clear();
        Online.Await(User.LoadPotUpdateAsync());

        Assert.Contains("TodayInit", Online.Calls);
    }
}
