namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>Sends the one like of a visit, and fetches the counts of those received.</summary>
public sealed class LikeModel(INetworkHandler network)
{
    public bool IsLiked { get; set; }

    public async Task<bool> SendLikeAsync(string myCode)
    {
        if (IsLiked) return false;
        var reply =
            await network.TryCallAsync(to => new Reaction.ReactionClient(to).SendLikeAsync(new() { Mycode = myCode }), repeatable: true);
        IsLiked |= reply != null;
        return reply != null;
    }

    /// <summary>Null when the call has failed.</summary>
    public Task<ReceivedLikeReply?> GetReceivedLikeAsync() =>
        network.TryCallAsync(to => new Reaction.ReactionClient(to).GetReceivedLikeAsync(new Empty()));
}
