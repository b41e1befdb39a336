namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.LinkReward;

/// <summary>Claims the present that a banner's or an announcement's link carries.</summary>
public sealed class SomethingRewardService(INetworkHandler network)
{
    /// <summary>A refusal is shown to the player and then thrown, so that the caller doesn't follow the link.</summary>
    public Task SendLinkRewardRequest(string id) =>
        network.CallAsync(to => new LinkReward.LinkRewardClient(to).SendAsync(new SendRequest { LinkRewardId = id }));
}
