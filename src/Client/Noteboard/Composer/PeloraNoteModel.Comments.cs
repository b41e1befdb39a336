namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;

// Writing a comment, and whom it may mention.
partial class PeloraNoteModel
{
    /// <summary>The new comment. After a failure it is null, and the draft stays as it is.</summary>
    public async Task<CommentInfo?> WriteCommentAsync(IPeloraNoteLayer noteLayer, string pageId, PeloraNoteCommentDraftData draft)
    {
        var request = new WriteCommentParam
        {
            PageId = pageId,
            Comment = draft.Comment.Value,
            MentionMycode = draft.MentionUserInfo.Value?.MyCode ?? "",
            ItemIdList = { draft.ItemIds },
            ExchangeItemInfoList = { draft.ExchangeItemInfos },
        };
        if (await TryCallOnPageAsync(to => Notes(to).WriteCommentAsync(request), noteLayer) is not { } comment) return null;

        draft.IsCreated = true;
        DeleteCommentDraft(pageId);
        return comment;
    }

    /// <summary>Everybody else who has written in the thread, once each and in the order of appearing.</summary>
    public static List<MentionUserInfo> GetMentionLayoutDataBy(
        IEnumerable<PeloraNoteData> entries, string withoutMycode, string pageOwnerMyCode) =>
    [
        .. entries.Where(entry => entry.MyCode != withoutMycode && entry.MyCode != "" && !entry.IsDelete).GroupBy(entry => entry.MyCode)
            .Select(written => new MentionUserInfo(WriterOf(written.First(), pageOwnerMyCode), written.Min(entry => entry.CreateTime))),
    ];

    public static LayoutData WriterOf(PeloraNoteData entry, string pageOwnerMyCode) =>
        entry.CommentInfo is { } comment ? new(comment, pageOwnerMyCode) : new(entry.PageInfo!, pageOwnerMyCode);

    public static List<MentionUserInfo> ApplyFilterMentionUserInfos(
        IEnumerable<MentionUserInfo> infos, PeloraNoteMentionFilterData filter) =>
    [
        .. infos.Where(info => info.FriendLayoutData.User.Nickname.Contains(filter.Name.Value, StringComparison.Ordinal))
            .OrderBy(info => filter.SortType.Value == PeloraNoteMentionSortType.CommentAsc ? info.CreateTime : -info.CreateTime),
    ];
}
