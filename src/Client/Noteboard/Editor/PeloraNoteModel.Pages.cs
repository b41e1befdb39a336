/*
 * Sends a page draft to the server and, once that has answered, brings the client's own data into
 * line. Creating and editing each check the draft's mode and category first and send nothing if
 * they don't fit. Local data changes only after a reply, so a failed call leaves the draft and the
 * page as they were. The stall calls at the end only read.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Proto.PeloraNote;

// Writing and editing a page. Each call answers null after a failure.
partial class PeloraNoteModel
{
    public async Task<CreatePageReply?> CreatePageAsync(PeloraNoteDraftData draft)
    {
        // This null comes without any request, and the caller can't tell it from a failed call.
        if (draft is not { IsEditMode: false, Category.Value: { } category }) return null;

        var request = new CreatePageParam
        {
            Subject = draft.Title.Value,
            Description = draft.Comment.Value,
            CategoryId = category.CategoryId,
            Range = draft.Range.Value,
            CommentLimitType = draft.CommentLimit.Value,
            ItemIdList = { draft.ItemIds },
            ExchangeItemInfoList = { draft.ExchangeItemInfos },
        };
        var reply = await TryCallOnPageAsync(to => Notes(to).CreatePageAsync(request));
        // Counts only if the player's own list is there; otherwise there is no number to keep in
        // step.
        if (reply != null) MyNoteListData?.PageNum.Value += 1;
        return reply;
    }

    /// <summary>Every screen that shows the page follows.</summary>
    public async Task<UpdatePageReply?> EditPageAsync(PeloraNoteDraftData draft)
    {
        // Only an existing page of type Note passes, and it must have a category.
        if (draft is not { EditNoteData: { DataType: PeloraNoteDataType.Note } page, Category.Value: { } category }) return null;

        var request = new UpdatePageParam
        {
            PageId = page.Id,
            Subject = draft.Title.Value,
            Description = draft.Comment.Value,
            CategoryId = category.CategoryId,
            Range = draft.Range.Value,
            CommentLimitType = draft.CommentLimit.Value,
            ItemIdList = { draft.ItemIds },
            ExchangeItemInfoList = { draft.ExchangeItemInfos },
        };
        if (await network.TryCallAsync(to => Notes(to).UpdatePageAsync(request)) is not { } reply) return null;

        // These values come from the request, so the page shows what was sent even if the draft
        // has changed during the call.
        page.Subject.Value = request.Subject;
        page.Description.Value = request.Description;
        page.CategoryId.Value = category.CategoryId;
        page.CategoryName.Value = category.CategoryName;
        page.Range.Value = request.Range;
        page.CommentLimitType.Value = request.CommentLimitType;
        // Page and draft now share one list. That holds because the draft's methods replace the
        // list and don't change it in place.
        page.ItemInfos.Value = draft.Items.Value;
        page.IsEdited.Value = true;
        return reply;
    }

    /// <summary>What the player has on sale in their stall.</summary>
    public async Task<string[]?> GetFleaMarketItemIdsAsync() =>
        (await network.TryCallAsync(to => new EventFleaMarket.EventFleaMarketClient(to).GetOnSaleInfoAsync(new Empty())))
            ?.ItemIdList.ToArray();

    /// <summary>The player's own stall. A failure isn't shown: outside the event there is none.</summary>
    public Task<FleaMarketStoreInfo?> GetFleaMarketStoreInfoAsync() => network.TryCallAsync(
        to => new EventFleaMarket.EventFleaMarketClient(to).GetStoreDetailAsync(new MycodeRequest()),
        notifyRule: NetworkErrorNotifyRule.Ignore);
}
