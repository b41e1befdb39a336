namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;

// Who has reacted to which photo.
partial class AlbumModel
{
    const int ReactionPageSize = 50;

    List<AlbumReactionHistoryData> reactionData = [];
    int currentReactionNextOffset;

    /// <summary>The whole history as far as it is loaded; null if the call fails, or if its page has come already.</summary>
    public async Task<IReadOnlyList<AlbumReactionHistoryData>?> LoadReactionHistoryAsync(AlbumReactionCategory category, bool more)
    {
        if (more && currentReactionNextOffset < 0) return reactionData;

        var page = new ListParam { Offset = more ? currentReactionNextOffset : 0, Limit = OneTimeLoadCount };
        var reply = await network.TryCallAsync(
            to => category == AlbumReactionCategory.MyPhoto
                ? new Album.AlbumClient(to).GetPhotoNoticesAsync(page)
                : new Album.AlbumClient(to).GetReactionPhotoNoticesAsync(page),
            repeatable: true);
        if (reply == null || (more && page.Offset != currentReactionNextOffset)) return null;

        List<AlbumReactionHistoryData> rows = more ? [.. reactionData] : [];
        foreach (var group in reply.Reactions)
        {
            var row = new AlbumReactionHistoryData(group, category, IsMyReaction: group.UserInfo?.Mycode == OwnMycode);
            if (row.Day != rows.LastOrDefault()?.Day) rows.Add(row with { HeaderMode = true });
            rows.Add(row);
        }
        reactionData = rows;
        currentReactionNextOffset = reply.NextOffset;

        userModel.Notice.RemoveAsync(NoticeType.MemoriesAlbumReaction).Forget();
        return rows;
    }

    /// <summary>A page of the players who gave a photo one reaction; null if the call fails.</summary>
    public Task<ReactionListReply?> GetPageReactionsAsync(string photoId, ReactionType type, int offset)
    {
        var request = new GetPhotoReactionsParam
        {
            PhotoParam = Param(photoId),
            Reaction = type,
            ListParam = new() { Offset = offset, Limit = ReactionPageSize },
        };
        return network.TryCallAsync(to => new Album.AlbumClient(to).GetPhotoReactionsAsync(request), repeatable: true);
    }
}
