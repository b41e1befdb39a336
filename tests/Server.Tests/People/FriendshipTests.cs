/*
 * Tests the rules of friendship, points, hiding and blocking directly inside the world, with no
 * client calls. Ann and Bob are bare ids that never sign up. Acts run as Ann unless a test says
 * otherwise, and call.As(Bob) gives Bob's view of the same state, which matters because the two
 * sides can differ.
 */
namespace Varnel.Ostrel.Server.Tests.People;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

public sealed class FriendshipTests
{
    const long Ann = 1, Bob = 2;

    /// <summary>
    /// Points belong to whoever received the favour: Ann gives, so Bob's side counts and hers stays
    /// at 0.
    /// </summary>
    [Fact]
    public async Task Points_tell_what_a_friend_has_done_for_one_until_they_are_too_old()
    {
        await using var test = await TestWorld.StartAsync();
        var world = test.Server.World;
        Do(world, call =>
        {
            // The two have no tie yet. The sum asserted below is 50 after five gifts between
            // friends.
            Friendships.Earn(call, Bob, FriendPointKind.Gift);
            // Setting one side sets the other to match: Ann applies, so Bob has a request to
            // accept.
            Friendships.Set(call, Bob, FriendStatus.Applying);
            Assert.Equal(FriendStatus.Accepting, Friendships.With(call.As(Bob), Ann).Status);
            Assert.False(call.Describe(Bob).IsFriend);

            Friendships.Set(call.As(Bob), Ann, FriendStatus.Friend);
            for (var i = 0; i < 5; i++) Friendships.Earn(call, Bob, FriendPointKind.Gift);
            Assert.Equal(50, Friendships.PointsWith(call.As(Bob), Ann).Gift);
            Assert.Equal(0, Friendships.TotalWith(call, Bob));
        });

        // After 29 days the points still give a rank. One more day makes 30, and they no longer
        // count.
        world.Move(TimeSpan.FromDays(29));
        Assert.Equal(FriendPointRank.Regular, world.Act(Bob, call => call.Describe(Ann)).FriendPointRank);
        world.Move(TimeSpan.FromDays(1));
        Assert.Equal(FriendPointRank.NoneRank, world.Act(Bob, call => call.Describe(Ann)).FriendPointRank);
    }

    [Fact]
    public async Task Hiding_keeps_a_friendship_and_blocking_ends_it()
    {
        await using var test = await TestWorld.StartAsync();
        Do(test.Server.World, call =>
        {
            Friendships.Set(call, Bob, FriendStatus.Friend);
            // The tag is kept on Ann's side, to see whether it survives hiding.
            call.Edit(Friendships.With(call, Bob)).Tag = FriendTagID.Tag3;

            Blocks.Hide(call, Bob);
            Blocks.Unhide(call, Bob);
            Assert.Equal(FriendTagID.Tag3, call.Describe(Bob).FriendTagId);

            Blocks.Hide(call, Bob);
            // A hidden friend stays a friend but shows no tag, and hiding works one way: Bob still
            // sees Ann.
            Assert.True(call.Describe(Bob).IsFriend);
            Assert.Equal(FriendTagID.TagNone, call.Describe(Bob).FriendTagId);
            Assert.False(Blocks.Sees(call, Bob));
            Assert.True(Blocks.Sees(call.As(Bob), Ann));

            Blocks.Block(call, Bob);
            // A block ends the friendship on Bob's side too, and takes the place of the hiding.
            Assert.False(call.As(Bob).Describe(Ann).IsFriend);
            Assert.False(Blocks.Hides(call, Bob));
            Assert.True(Blocks.IsBlockedBy(call.As(Bob), Ann));
        });
    }

    /// <summary>
    /// Turns Ann's switch on before or after Bob's block. In the second case it has to answer a
    /// block that already exists.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task An_automatic_block_outlasts_the_one_it_answers_but_not_its_switch(bool isOnFirst)
    {
        await using var test = await TestWorld.StartAsync();
        Do(test.Server.World, call =>
        {
            if (isOnFirst) Blocks.SetAuto(call, on: true);
            Blocks.Block(call.As(Bob), Ann);
            if (!isOnFirst) Blocks.SetAuto(call, on: true);
            // Bob takes his block back, but Ann's answer to it stays until she turns the switch
            // off.
            Blocks.Unblock(call.As(Bob), Ann);
            Assert.True(Blocks.IsBlockedBy(call.As(Bob), Ann));

            Blocks.SetAuto(call, on: false);
            Assert.False(Blocks.Between(call, Bob));
        });
    }

    static void Do(Server.World.World world, Action<Call> act) => world.Act(Ann, act);
}
