/*
 * Tests what the client keeps about the player's account: names, portraits, friend tags, blocked
 * players, the subscription and level rewards. The constructor loads the profile through the base
 * class's test server and empties the call log, so tests count only their own requests. Changes
 * are then made through User.Account or Relation and read back from the properties that screens
 * would watch.
 */
namespace Client.Tests.User;

using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Friend;

public sealed class AccountTests : PlayerTests
{
    public AccountTests()
    {
        Online.Await(User.AccountEntity.LoadProfileAsync());
        Online.Phone.Run(0.3);
        Online.Log.Clear();
    }

    [Fact]
    public void Names_are_sent_once_and_a_refused_one_changes_nothing()
    {
        List<string> heard = [];
        // Skip(1) drops the value that is current at the time of subscribing, so only later
        // changes are heard.
        User.Account.NameInfo.Skip(1).Subscribe(info => heard.Add(string.Join(' ', info.PelorinName.Prepend(info.Nickname))));

        Assert.True(Online.Await(User.Account.UpdateProfileAsync("はな", "もも", "そら")));
        Assert.Equal("GetMyInfo GetUserInfo EditV3", Online.Calls);
        Assert.True(Online.Await(User.Account.UpdateProfileAsync("はな", "もも", "そら")));
        // Reading Calls also empties it, so this shows that sending the same names again made no
        // request.
        Assert.Equal("", Online.Calls);
        Online.Phone.Run(0.3);
        Assert.False(Online.Await(User.Account.UpdateProfileAsync("はな", "もも", new string('あ', 50))));

        // The first entry is three empty names joined by two spaces. The refused name of 50
        // letters is never heard and brings a single popup.
        Assert.Equal(["  ", "はな もも そら", "はな もも そら"], heard);
        Assert.Single(Online.Popups);
    }

    [Theory]
    [InlineData("", "http://host/art/portrait-2.png")]
    [InlineData("/art/new.png", "http://host/art/new.png")]
    [InlineData("/other/new.png", "http://host/art/portrait-2.png")]
    [InlineData("http://host/pictures/new.png", "http://host/pictures/new.png")]
    public void An_uploaded_picture_takes_the_place_of_the_avatars(string path, string address)
    {
        // Starts both avatars with known portraits. The empty first argument below leaves the
        // first one alone, so only the second can change.
        User.AccountEntity.UpdateName("", "", "", "http://host/art/portrait-1.png", "", "http://host/art/portrait-2.png");

        // A path under /art/ gets the host put before it, a full address is taken as it stands,
        // and a path elsewhere on the host is ignored, which keeps portrait-2.
        User.Account.UpdatePelorinThumbUrl("", path);

        Assert.Equal(["http://host/art/portrait-1.png", address], User.Account.PelorinThumb);
    }

    [Fact]
    public void A_friend_tags_name_can_be_followed_before_the_tag_is_known()
    {
        // The property is handed out before the tag exists and must be the same one that the
        // update fills, or a screen opened early would stay blank.
        var name = User.Account.GetFriendTagNameProperty(FriendTagID.Tag1);
        User.Account.UpdateFriendTagInfos([new TagInfo { Id = FriendTagID.Tag1, Name = "学校" }]);
        Assert.Equal("学校", name.CurrentValue);
    }

    [Fact]
    public void The_next_player_hides_nobody_whom_this_one_did()
    {
        Relation.With("kon").Block();
        User.Reset();
        // The relation is looked up anew after the reset, as the next player's screens would do.
        Assert.False(Relation.With("kon").IsBlocking.Value);
    }

    [Fact]
    public void A_pass_that_ends_takes_the_refill_of_energy_with_it()
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        User.Account.UpdateSubscriptionStatus(new()
        {
            ActiveInfoList = { new SubscriptionActiveInfo { ProductId = "week", ExpireTime = now + 1000 } },
            CanSubscriptionRecoveryEnergy = true,
        });
        Assert.True(User.Care.IsEnabledRecoveryEnergy);

        // The pass ends 1000 milliseconds after the start, so two seconds go beyond it. The
        // permission to refill is still set, so it is the end of the pass that turns the refill
        // off.
        Online.Phone.Run(2);
        TimeUtility.Update();
        Assert.False(User.Account.IsSubscribedSubscription("week"));
        Assert.False(User.Care.IsEnabledRecoveryEnergy);
    }

    [Fact]
    public void What_a_new_level_brings_is_asked_once_a_level()
    {
        for (var level = 1; level <= 2; level++)
        {
            User.Account.UpdateLevel(new LevelInfo { Level = level, NeedExp = 1 }, null, 0);
            Assert.NotNull(Online.Await(User.Account.LoadLevelUpDetailAsync()));
            // The second request at the same level must be answered from what is kept: two levels
            // with two requests each make only two calls.
            Assert.NotNull(Online.Await(User.Account.LoadLevelUpDetailAsync()));
            Online.Phone.Run(0.3);
        }
        Assert.Equal("LevelInfo LevelInfo", Online.Calls);
    }
}
