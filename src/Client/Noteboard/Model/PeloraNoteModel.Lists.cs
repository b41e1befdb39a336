/*
 * Loads pages and comments in batches and turns each reply into a NoteBatch. GetMoreResultAsync
 * chooses the call: comments if the list has a parent page, else a feed if the filter has a feed
 * type, else one player's note. Requests copy the filter's values when they are built, so a
 * changed filter needs a new load from offset 0. Each NextOffset leads to the following batch,
 * until it is -1.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;

// Reading feeds, notes and threads. A list must answer each change of its filter, however fast, so its calls are repeatable.
partial class PeloraNoteModel
{
    /// <summary>
    /// FilterType stays null here, and that sends GetMoreResultAsync to the calls for one player's
    /// note.
    /// </summary>
    public PeloraNoteFilterData CreateSingleNoteFilter(string mycode) =>
        new() { MyCode = mycode, SortType = { Value = GetNoteSortType(isNoteAll: false) } };

    /// <summary>
    /// MyCode stays empty, as a feed isn't bound to one player. The sort order is the one saved for
    /// the feeds.
    /// </summary>
    public PeloraNoteFilterData CreateMultipleNoteFilter(PeloraNoteFilterType filterType) => new()
    {
        FilterType = { Value = filterType },
        SortType = { Value = GetNoteSortType(isNoteAll: true) },
        Category = { Value = PeloraNoteDefine.DefaultSearchCategory },
    };

    /// <summary>
    /// A screen that keeps the default null Filter, as a thread may, counts as no feed.
    /// </summary>
    public static bool IsMultipleNote(IPeloraNoteLayer noteLayer) => noteLayer.Filter?.FilterData.FilterType.Value != null;

    /// <summary>
    /// No category is sent, so a change of Category has no effect on a single note.
    /// </summary>
    public static NoteRequestParam CreateNoteRequestParam(PeloraNoteFilterData filter, int offset) => new()
    {
        MycodeRequest = new() { Mycode = filter.MyCode },
        ListParam = Slice(offset),
        SearchText = filter.SearchKeyword.Value,
        SearchItemId = filter.SearchItemMaster.Value?.Id ?? "",
        SearchItemType = filter.ExchangeItemType.Value,
        Sort = filter.SortType.Value,
    };

    /// <summary>
    /// Without a chosen category the id sent is 0, which GetCategoryName also treats as no
    /// category.
    /// </summary>
    public static EveryoneNoteRequestParam CreateEveryoneNoteRequestParam(
        PeloraNoteFilterData filter, PeloraNoteFilterType filterType, int offset) => new()
        {
            Filter = filterType,
            CategoryId = filter.Category.Value?.CategoryId ?? 0,
            ListParam = Slice(offset),
            SearchText = filter.SearchKeyword.Value,
            SearchItemId = filter.SearchItemMaster.Value?.Id ?? "",
            SearchItemType = filter.ExchangeItemType.Value,
            Sort = filter.SortType.Value,
        };

    public Task<NoteReply?> GetNoteAsync(NoteRequestParam param) =>
        network.TryCallAsync(to => Notes(to).GetNoteAsync(param), repeatable: true);

    public Task<NoteReply?> GetNoteWithPartnerAsync(NoteRequestParam param) =>
        network.TryCallAsync(to => Notes(to).GetNoteWithPartnerAsync(param), repeatable: true);

    public Task<EveryoneNoteReply?> GetEveryoneNoteAsync(EveryoneNoteRequestParam param) =>
        network.TryCallAsync(to => Notes(to).GetEveryoneNoteAsync(param), repeatable: true);

    /// <summary>
    /// Others' pages with a hidden word in the title are dropped, so a batch can hold fewer entries
    /// than the reply did. Continue from NextOffset, not from the number of entries. It serves as
    /// ReloadOffset too.
    /// </summary>
    public NoteBatch CreateBatch(IItemMasterHolder items, NoteReply reply) =>
        new(CreateNoteDataListByPage(items, reply.PageInfos), reply.NextOffset, reply.NextOffset, reply.ContainsNgWord);

    public NoteBatch CreateBatch(IItemMasterHolder items, EveryoneNoteReply reply) =>
        new(CreateNoteDataListByPage(items, reply.PageInfos), reply.NextOffset, reply.NextOffset, reply.ContainsNgWord);

    /// <summary>A thread from its start: the page, then its comments.</summary>
    public async Task<NoteBatch?> LoadCommentListAsync(PeloraNoteData pageData, IItemMasterHolder items)
    {
        if (pageData.DataType != PeloraNoteDataType.Note) return null;

        var param = CreatePageRequestParam(pageData.Id, offset: 0);
        if (await network.TryCallAsync(to => Notes(to).GetPageCommentsAsync(param)) is not { } reply) return null;

        // If the page was loaded before, this is the record that other screens already hold, so
        // they follow the new values.
        var page = CreateNoteDataByPage(items, reply.PageInfo);
        return new([page, .. CreateNoteDataListByComment(items, reply.CommentInfos)], reply.NextOffset, reply.ReloadOffset);
    }

    /// <summary>The first batch of a screen's list; of a thread only the comments.</summary>
    public Task<NoteBatch?> GetReloadResultAsync(IPeloraNoteLayer noteLayer, IItemMasterHolder items) =>
        GetMoreResultAsync(noteLayer, items, offset: 0);

    /// <summary>The batch at an offset. Null past the end, and if the call has failed.</summary>
    public async Task<NoteBatch?> GetMoreResultAsync(IPeloraNoteLayer noteLayer, IItemMasterHolder items, int offset)
    {
        // NextOffset is -1 after the last batch, so passing it on ends here without a call.
        if (offset < 0) return null;

        if (noteLayer.NoteList.ParentPageData is { } page)
        {
            var param = CreatePageRequestParam(page.Id, offset);
            // This way of calling lets a failure also close the chat page of a premium shop.
            var thread = await TryCallOnPageAsync(to => Notes(to).GetPageCommentsAsync(param), noteLayer, repeatable: true);
            if (thread == null) return null;

            CreateNoteDataByPage(items, thread.PageInfo);  // renews the page above the comments, too
            return new(CreateNoteDataListByComment(items, thread.CommentInfos), thread.NextOffset, thread.ReloadOffset);
        }

        // A screen that shows no thread must supply a filter; with the default null the next use
        // of it throws.
        var filter = noteLayer.Filter!.FilterData;
        if (filter.FilterType.Value is { } type)
        {
            var feed = await GetEveryoneNoteAsync(CreateEveryoneNoteRequestParam(filter, type, offset));
            return feed == null ? null : CreateBatch(items, feed);
        }

        var request = CreateNoteRequestParam(filter, offset);
        var note = await (noteLayer.IsIntersection ? GetNoteWithPartnerAsync(request) : GetNoteAsync(request));
        if (note == null) return null;

        // False while MyNoteListData is null, so the counts are renewed only once the player's own
        // note has been opened, and not from another player's note.
        if (MyNoteListData?.Owner == filter.MyCode) UpdateMyselfNoteListData(filter.MyCode, note);
        return CreateBatch(items, note);
    }

    /// <summary>For the friends' feed this also starts a new period of new pages.</summary>
    public PeloraNoteListOption GetMultipleNoteListOption(PeloraNoteFilterType filterType) => new()
    {
        IsShowProfile = true,
        IsShowClip = true,
        IgnoreSelectItem = true,
        ShowOtherButtonType = PeloraNoteOptionButtonType.OtherOnly,
        FilterType = filterType,
        LastOpenFriendNoteListTime = filterType == PeloraNoteFilterType.Friend ? UpdateOpenFriendNoteListTime() : 0,
    };

    static ListParam Slice(int offset, int limit = PeloraNoteDefine.NumberOfTime) => new() { Offset = offset, Limit = limit };

    static PageRequestParam CreatePageRequestParam(string pageId, int offset) =>
        new() { PageId = pageId, ListParam = Slice(offset, PeloraNoteDefine.NumberOfTimeComment) };
}
