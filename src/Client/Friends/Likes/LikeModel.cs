namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>Sends likes, and fetches the counts of those received.</summary>
public sealed class LikeModel(INetworkHandler network)
{
    public async Task<bool> SendLikeAsync(string myCode) =>
        await network.TryCallAsync(to => new Reaction.ReactionClient(to).SendLikeAsync(new() { Mycode = myCode }), repeatable: true) != null;

    /// <summary>Null when the call has failed.</summary>
    public Task<ReceivedLikeReply?> GetReceivedLikeAsync() =>
        network.TryCallAsync(to => new Reaction.ReactionClient(to).GetReceivedLikeAsync(new Empty()));
}
