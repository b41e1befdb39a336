/*
 * Reports and changes the acting player's links to social networks, all kept in one SnsLink
 * document. Linking takes two steps: SnsVisits.Begin issues an address here, and the link is made
 * when a browser opens it and SnsVisits.Arrive runs. Follower rewards have no timer; they are paid
 * by SnsVisits.PayFollower when a status is asked for or a follow is made.
 */
namespace Varnel.Ostrel.Server.Invites;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>The player's links to the game's social accounts.</summary>
public sealed class SnsService(World world) : SNS.SNSBase
{
    public override Task<SNSStatus> GetSNSStatus(SNSStatusRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        // Comes before the link is read, so that a reward paid just now already shows in
        // NextReward and HasNews.
        SnsVisits.PayFollower(call);
        var accounts = SnsVisits.Accounts(call);
        var link = call.Get<SnsLink>(call.Me);
        // Remembered before the flag is cleared, because the popup below depends on it. A request
        // from elsewhere than the main page leaves the news for later.
        var tellsNews = request.FromMainPage && link.HasNews;
        if (tellsNews) call.Edit(link).HasNews = false;
        return new SNSStatus
        {
            TwitterLinked = link.Linked,
            TwitterFollow = link.Follows,
            InstagramReceived = link.Visited.Contains(SNSType.Instagram),
            TiktokReceived = link.Visited.Contains(SNSType.Tiktok),
            NextRewardDate = link.NextReward,
            TwitterId = link.Linked ? AccountName(call) : "",
            BannerImageUrl = accounts.BannerImageUrl,
            TwitterRewardImageUrl = accounts.RewardImageUrl,
            PopupImageUrl = tellsNews ? accounts.PopupImageUrl : "",
        };
    });

    /// <summary>
    /// Nothing is linked yet when this answers. Begin also replaces the player's earlier ticket, so
    /// an older address stops working.
    /// </summary>
    public override Task<SNSLinkResponse> SNSLink(SNSLinkRequest request, ServerCallContext context) =>
        world.Run(context, call => new SNSLinkResponse { SnsUrl = SnsVisits.Begin(call, request.SnsType) });

    /// <summary>Without a link it leads to the page that makes one.</summary>
    public override Task<FollowResponse> Follow(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        // Success stays false in this reply, and Follows isn't set. After linking, the client has
        // to call again.
        if (!call.Get<SnsLink>(call.Me).Linked) return new FollowResponse { SnsUrl = SnsVisits.Begin(call, SNSType.Twitter) };

        var link = call.Edit<SnsLink>(call.Me);
        // Must be set before PayFollower, which returns at once for those who don't follow.
        // Following again before NextReward's day pays nothing.
        link.Follows = true;
        SnsVisits.PayFollower(call);
        // NextReward is read after the payment, which may have moved it.
        return new FollowResponse { Success = true, NextRewardDate = link.NextReward, TwitterId = AccountName(call) };
    });

    public override Task<Empty> Disconnect(SNSLinkRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        // Other networks never set Linked; a visit there just leaves an entry in Visited.
        if (request.SnsType != SNSType.Twitter) throw new Refusal("この連携は解除できません。");

        var link = call.Edit<SnsLink>(call.Me);
        // NextReward and Visited are left alone, so disconnecting doesn't make any reward due
        // again.
        link.Linked = link.Follows = false;
    });

    /// <summary>The stand-in network names its users after their codes.</summary>
    static string AccountName(Call call) => $"nesta_{call.Get<AccountState>(call.Me).Mycode.ToLowerInvariant()}";
}
