/*
 * Tests invitations between players and the weekly gift for following on social media, mostly
 * through the gRPC clients of a Pair. An invitation takes two steps, SendInviteBonus by the
 * inviter and RespondInvitation by the invitee, and Complete runs both. State that no call offers,
 * such as a block or the badges, is set or read directly in the world. Time matters throughout:
 * tests move the clock with PassAsync, which signs Ann and Ben in anew, so clients are made from
 * the pair at each use.
 */
namespace Varnel.Ostrel.Server.Tests.Invites;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Tests.Gifts;
using Varnel.Ostrel.Server.World;
using static Gifts.Pair;

public sealed class InviteTests
{
    [Theory]
    [InlineData("", true)]
    [InlineData("71h", true)]
    [InlineData("72h", false)]
    [InlineData("sent", false)]
    [InlineData("refused", false)]
    [InlineData("taken", false)]
    [InlineData("blocked", false)]
    public async Task Only_a_new_player_who_is_still_free_can_be_invited(string before, bool canSend)
    {
        await using var pair = await StartAsync();
        var ben = Code(pair, pair.Ben);
        // The list pattern matches only text that ends in h and takes what stands before it, so
        // "71h" moves the clock by 71 hours while "sent" or "blocked" leave it alone. The two
        // cases put the limit between them: after 71 hours Ben can still be invited, at 72 he no
        // longer can.
        if (before is [.. var hours, 'h']) await pair.PassAsync(TimeSpan.FromHours(int.Parse(hours)));
        // A refusal needs an invitation to refuse, so "refused" takes this step too.
        if (before is "sent" or "refused") Of(pair.Ann).SendInviteBonus(ben);
        // IsAccepted is left out, and an unset bool in a protobuf message is false, so this
        // declines.
        if (before == "refused") Of(pair.Ben).RespondInvitation(new() { Mycode = Code(pair, pair.Ann) });
        if (before == "taken") Complete(pair, await pair.Test.JoinAsync(), pair.Ben);
        if (before == "blocked") pair.Act(pair.Ann, call => Blocks.Block(call, pair.Ben.Id));

        Assert.Equal(canSend, Of(pair.Ann).CheckPossibleToSendInvite(ben).CanSend);
        // The check above only informs the client; sending has to be refused on its own.
        if (!canSend) AssertRefused(() => Of(pair.Ann).SendInviteBonus(ben));
    }

    [Fact]
    public async Task Accepting_pays_the_listed_bonus_once_and_ends_the_other_invitations()
    {
        await using var pair = await StartAsync();
        var third = await pair.Test.JoinAsync();
        Of(third).SendInviteBonus(Code(pair, pair.Ben));
        // Read before Ben accepts, so that the payment can be compared with what he was promised.
        var listed = Of(pair.Ben).GetInviterList(new()).Rewards;
        var before = pair.HoldingsOf(pair.Ben).Vozi;

        Assert.Equal(listed, Complete(pair, pair.Ann, pair.Ben).Items);

        // Single also fails if the currency is listed twice or not at all.
        Assert.Equal(before + listed.Single(reward => reward.ItemId == Wallet.VoziId).Qty, pair.HoldingsOf(pair.Ben).Vozi);
        Assert.Empty(Of(pair.Ben).GetInviterList(new()).InviterInfos);
        // Ann's invitation is used up and the third player's ended with it, so neither can be
        // accepted now.
        foreach (var inviter in new[] { pair.Ann, third })
            AssertRefused(() => Of(pair.Ben).RespondInvitation(new() { Mycode = Code(pair, inviter), IsAccepted = true }));
    }

    [Fact]
    public async Task An_invitation_whose_sender_is_blocked_leaves_no_badge_behind()
    {
        await using var pair = await StartAsync();
        Of(pair.Ann).SendInviteBonus(Code(pair, pair.Ben));
        pair.Act(pair.Ben, call => Blocks.Block(call, pair.Ann.Id));

        Assert.Empty(Of(pair.Ben).GetInviterList(new()).InviterInfos);
        // The badge is read from Ben's stored Notices, where one that outlived its invitation
        // would show although the list is empty.
        Assert.DoesNotContain("invite_receive", pair.Read(pair.Ben, call => call.Get<Notices>(call.Me).Badges.Keys));
    }

    [Fact]
    public async Task A_tier_is_paid_once_when_it_is_reached_and_the_next_month_counts_anew()
    {
        await using var pair = await StartAsync();
        var tiers = Of(pair.Ann).GetInviteStatus(new()).Rewards;
        AssertRefused(() => Of(pair.Ann).GetInvitationReward(new() { Id = tiers[0].Id }));
        // One completed invitation reaches the first tier but not the second, which is why
        // tiers[1] is still refused below.
        Complete(pair, pair.Ann, pair.Ben);

        Assert.Equal(tiers[0].Rewards, Of(pair.Ann).GetInvitationReward(new() { Id = tiers[0].Id }).Items);
        Assert.True(Of(pair.Ann).GetInviteStatus(new()).Rewards[0].Received);
        AssertRefused(() => Of(pair.Ann).GetInvitationReward(new() { Id = tiers[0].Id }));
        AssertRefused(() => Of(pair.Ann).GetInvitationReward(new() { Id = tiers[1].Id }));

        // No month is longer than 31 days, so this lands in a later one from any starting day.
        await pair.PassAsync(TimeSpan.FromDays(31));
        var next = Of(pair.Ann).GetInviteStatus(new());
        Assert.Equal(0, next.NumberOfComplete);
        Assert.False(next.Rewards[0].Received);
    }

    [Fact]
    public async Task An_invitation_counts_in_the_month_in_which_it_is_accepted()
    {
        await using var pair = await StartAsync();
        // Both values are Unix milliseconds, so the difference is the time left in the month.
        var end = TimeSpan.FromMilliseconds(Of(pair.Ann).GetInviteStatus(new()).EndDate - pair.Read(pair.Ann, call => call.Now));
        await pair.PassAsync(end - TimeSpan.FromMinutes(5));
        // Ben may have joined too long ago to be invited by now, so somebody new joins five
        // minutes before the month ends. Ten minutes later it is five past, and the answer falls
        // in the next month.
        var newcomer = await pair.Test.JoinAsync();
        Of(pair.Ann).SendInviteBonus(Code(pair, newcomer));
        await pair.PassAsync(TimeSpan.FromMinutes(10));
        Assert.Equal(0, Of(pair.Ann).GetInviteStatus(new()).NumberOfComplete);

        Of(newcomer).RespondInvitation(new() { Mycode = Code(pair, pair.Ann), IsAccepted = true });

        Assert.Equal(1, Of(pair.Ann).GetInviteStatus(new()).NumberOfComplete);
    }

    [Fact]
    public async Task A_follower_is_paid_once_a_week_however_often_the_link_is_made_anew()
    {
        await using var pair = await StartAsync();
        // Without redirects the request ends at the address the server gave out and does not go on
        // to wherever the reply points.
        using var browser = new HttpClient(new HttpClientHandler { AllowAutoRedirect = false });
        Assert.False(Sns().Follow(new()).Success);

        // Both rounds unlink, link and follow with success, yet only one gift may lie in the box
        // after them.
        for (var round = 0; round < 2; round++)
        {
            Sns().Disconnect(new());
            await browser.GetAsync(Sns().SNSLink(new()).SnsUrl);
            Assert.True(Sns().Follow(new()).Success);
        }
        Assert.Single(BoxOf(pair.Ann).ListV2(new()).Giftboxes);

        // The gift from the first week is still unopened, so the count of two below means that one
        // more came.
        await pair.PassAsync(TimeSpan.FromDays(7));
        Assert.NotEqual("", Sns().GetSNSStatus(new() { FromMainPage = true }).PopupImageUrl);
        Assert.Equal("", Sns().GetSNSStatus(new() { FromMainPage = true }).PopupImageUrl);
        Assert.Equal(2, BoxOf(pair.Ann).ListV2(new()).Giftboxes.Count);

        // Nor does the follower wait for a date from before the clock was set back.
        await pair.PassAsync(TimeSpan.FromDays(-30));
        Sns().GetSNSStatus(new() { FromMainPage = true });
        Assert.Equal(3, BoxOf(pair.Ann).ListV2(new()).Giftboxes.Count);

        // A function rather than a variable, because PassAsync gives Ann a new connection.
        SNS.SNSClient Sns() => new(pair.Ann.Connection);
    }

    static Invite.InviteClient Of(TestPlayer player) => new(player.Connection);

    static MycodeRequest Code(Pair pair, TestPlayer player) => new() { Mycode = pair.CodeOf(player.Id) };

    /// <summary>
    /// Returns what the invitee is paid; the inviter's tiers are claimed separately.
    /// </summary>
    static RewardList Complete(Pair pair, TestPlayer inviter, TestPlayer invitee)
    {
        Of(inviter).SendInviteBonus(Code(pair, invitee));
        return Of(invitee).RespondInvitation(new() { Mycode = Code(pair, inviter), IsAccepted = true });
    }
}
