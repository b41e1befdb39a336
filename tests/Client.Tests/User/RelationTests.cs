/*
 * Checks how Relation merges server replies into one relation for each player code. The tests feed
 * messages to Relation.Learn and read status, rank, tag or yell button back through Relation.With.
 * These relations are static and outlive a test, so the constructor forgets them before each one.
 * Within a test the order of the Learn calls matters, since later replies build on what earlier
 * ones left.
 */
namespace Client.Tests.User;

using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Proto.VoziYell;

public class RelationTests
{
    public RelationTests() => Relation.ForgetAll();

    [Fact]
    public void Each_reply_renews_the_relation_with_every_player_in_it()
    {
        var friend = new UserInfo { Mycode = "kon", IsFriend = true, FriendPointRank = FriendPointRank.Loyal, FriendTagId = FriendTagID.Tag1 };
        var growers = new FriendInfoList { FriendInfoList_ = { new FriendInfo { UserInfo = friend } } };
        Relation.Learn(new TargetTreeFriendListReply { TreeFriendsMap = { ["tree"] = growers } });
        var relation = Relation.With("kon");
        Assert.Equal(FriendStatus.Friend, relation.Status.Value);
        Assert.Equal(FriendPointRank.Loyal, relation.Rank.Value);

        // The rank falls from Loyal to NoneRank, but Tag1 from the first reply stays, so a message
        // renews only part of the relation.
        Relation.Learn(new UserInfoMini { Mycode = "kon", IsFriend = true });
        Assert.Equal(FriendPointRank.NoneRank, relation.Rank.Value);
        Assert.Equal(FriendTagID.Tag1, relation.Tag.Value);

        // IsFriend is left unset, which reads as false and ends the friendship.
        Relation.Learn(new UserInfo { Mycode = "kon" });
        Assert.Equal(FriendStatus.NoneFriend, relation.Status.Value);
    }

    [Fact]
    public void Whoever_has_meanwhile_accepted_a_request_can_be_sent_a_yell()
    {
        var host = new UserInfo { Mycode = "hachi" };
        var closed = SendButtonStatus.CanNotSend;
        Relation.Learn(new VisitorHomeReply { UserInfo = host, FriendStatus = FriendStatus.Applying, VoziYellButtonStatus = closed });
        // Friendship alone turns the button from CanNotSend to CanSend; no message here brings a
        // new button status.
        Relation.Learn(new UserInfo { Mycode = "hachi", IsFriend = true });
        Assert.Equal(SendButtonStatus.CanSend, Relation.With("hachi").YellButton.Value);
    }

    [Fact]
    public void A_list_of_yells_tells_who_can_be_sent_one_until_the_last_has_gone()
    {
        var free = new ReceiveInfo { User = new() { Mycode = "mame" }, CanReturn = true };
        var sent = new SendInfo { User = new() { Mycode = "tsubu" }, ButtonStatus = SendButtonStatus.AlreadySend };
        Relation.Learn(new ReceiveVoziList { ReceiveInfoList = { free } });
        Relation.Learn(new SendVoziList { SendInfoList = { sent } });
        Assert.Equal(SendButtonStatus.CanSend, Relation.With("mame").YellButton.Value);

        // Spending the yells closes only a button that was open: mame goes to CanNotSend, while
        // tsubu keeps AlreadySend.
        Relation.LearnYells(areSpent: true);
        Assert.Equal(SendButtonStatus.CanNotSend, Relation.With("mame").YellButton.Value);
        Assert.Equal(SendButtonStatus.AlreadySend, Relation.With("tsubu").YellButton.Value);

        var asked = new ProfileInfo { UserInfo = new() { Mycode = "kaeru" }, VoziYellButtonStatus = SendButtonStatus.CanNotSend };
        Relation.Learn(asked);
        // The same step that opened the button for hachi leaves it closed here, because the yells
        // are still spent.
        Relation.Learn(new UserInfo { Mycode = "kaeru", IsFriend = true });
        Assert.Equal(SendButtonStatus.CanNotSend, Relation.With("kaeru").YellButton.Value);

        // A new day or a purchase allows more.
        Relation.LearnYells(areSpent: false);
        Relation.With("kaeru").UnBlock();
        Assert.Equal(SendButtonStatus.CanSend, Relation.With("kaeru").YellButton.Value);
    }
}
