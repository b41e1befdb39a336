/*
 * Translates the invitation calls of gRPC into moves of InviteRun, which holds the rules. Each
 * method works inside one call of the world, looks up players by their codes and gets the campaign
 * through InviteRun.Of, so all of them are refused when no campaign runs.
 * CheckPossibleToSendInvite and SendInviteBonus serve the inviter before and at sending;
 * GetInviterList and RespondInvitation serve the invitee.
 */
namespace Varnel.Ostrel.Server.Invites;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Players invite new ones, and both gain when that is accepted.</summary>
public sealed class InviteService(World world) : Invite.InviteBase
{
    public override Task<InviteStatus> GetInviteStatus(Empty request, ServerCallContext context) =>
        world.Run(context, call => InviteRun.Of(call).Describe());

    public override Task<CheckPossibleToSendInviteReply> CheckPossibleToSendInvite(MycodeRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            // Spaces around the code and lower case are forgiven: " ab12 " is looked up as "AB12".
            var invitee = Players.Find(call, request.Mycode.Trim().ToUpperInvariant());
            // A player who can't be invited is still described, with CanSend false, instead of the
            // call being refused.
            return new CheckPossibleToSendInviteReply { UserInfo = call.Describe(invitee), CanSend = InviteRun.Of(call).CanSend(invitee) };
        });

    /// <summary>
    /// Send applies the rules of CanSend itself, so this doesn't depend on an earlier check by the
    /// client.
    /// </summary>
    public override Task<Empty> SendInviteBonus(MycodeRequest request, ServerCallContext context) =>
        world.Do(context, call => InviteRun.Of(call).Send(Players.Find(call, request.Mycode)));

    public override Task<RewardList> GetInvitationReward(GetInvitationRewardRequest request, ServerCallContext context) =>
        world.Run(context, call => new RewardList { Items = { InviteRun.Of(call).Claim(request.Id) } });

    /// <summary>An inviter isn't told of a refusal: that invitation just runs out.</summary>
    public override Task<InviteeInfoList> GetInviteeList(Empty request, ServerCallContext context) => world.Run(context, call =>
        new InviteeInfoList
        {
            UserInfos =
            {
                InviteRun.Of(call).Sent.Select(sent => new InviteeInfo
                {
                    UserInfos = call.Describe(sent.Invitee),
                    WelcomeMessage = call.Get<ProfileState>(sent.Invitee).Welcome,
                    IsReceived = sent.IsAccepted == true,
                    ReceiveLimit = sent.Limit,
                }),
            },
        });

    public override Task<GetInviterListReply> GetInviterList(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        // One object serves the whole reply, but its Waiting is a fresh query each time it is
        // read.
        var run = InviteRun.Of(call);

        // Their senders may have been blocked.
        if (!run.Waiting.Any()) call.Withdraw(call.Me, NoticeKey.InviteReceive);
        // The query runs when the reply below is filled, and keeps the order of Waiting, oldest
        // offer first.
        var inviters = run.Waiting.Select(offer =>
            new GetInviterInfo { UserInfos = call.Describe(offer.Owner), WelcomeMessage = call.Get<ProfileState>(offer.Owner).Welcome });
        // ReceiveLimit is worked out for the acting player as invitee. It isn't the limit stored
        // with any one invitation.
        return new GetInviterListReply
        {
            InviterInfos = { inviters },
            Rewards = { run.Campaign.Bonus },
            ReceiveLimit = run.LimitOf(call.Me),
        };
    });

    public override Task<RewardList> RespondInvitation(RespondInvitationRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            // A request without the code's message is looked up as an empty code, which avoids a
            // null reference.
            var inviter = Players.Find(call, request.Mycode?.Mycode ?? "");
            // The list holds the campaign's bonus after an acceptance and is empty after a
            // refusal.
            return new RewardList { Items = { InviteRun.Of(call).Respond(inviter, request.IsAccepted) } };
        });
}
