/*
 * Stores unfinished pages and comments through localData and turns them back into live drafts.
 * Saving flattens a draft with ToJsonData to plain values and ids; loading looks up categories,
 * items and mentioned users again in present data. A page loads in two steps: LoadDraft returns
 * the stored form, and ApplyDraftDataFromJson writes it into the draft that the editor already
 * shows.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Master;

// The drafts on the device: one page, and one comment for each thread.
partial class PeloraNoteModel
{
    /// <summary>A category that has gone is left out.</summary>
    public PeloraNoteContent GetContent(PeloraNoteData page) =>
        new(page.Subject.Value, page.Description.Value, GetCategoryInfo(page.CategoryId.Value), page.ItemInfos.Value, page.Range.Value);

    public PeloraNoteDraftData CreateDraftByPageInfo(PeloraNoteData page)
    {
        // Override leaves the comment limit alone, so it is copied here. EditNoteData stays unset,
        // and until a caller sets it the draft counts as a new page.
        var draft = new PeloraNoteDraftData { CommentLimit = { Value = page.CommentLimitType.Value } };
        draft.Override(GetContent(page));
        return draft;
    }

    public PeloraNoteDraftJsonData? LoadDraft() => localData.GetValue<PeloraNoteDraftJsonData>(LocalSaveKey.DraftPeloraNoteV2, null);

    /// <summary>False if it couldn't be saved.</summary>
    public bool SaveDraft(PeloraNoteDraftData draft) =>
        localData.SetValue(LocalSaveKey.DraftPeloraNoteV2, draft.ToJsonData(), PeloraNoteDefine.DraftNoteExpired);

    public void DeleteDraft() => localData.DeleteKey(LocalSaveKey.DraftPeloraNoteV2);

    public void ApplyDraftDataFromJson(PeloraNoteDraftData draft, PeloraNoteDraftJsonData stored, IItemMasterHolder items)
    {
        // The two lists can differ in length: three items of which one has a selected mark are
        // stored as three ids and one mark.
        var attached = CreateItemInfos(items, stored.itemIds, stored.exchangeItemInfos.Select(mark => mark.Convert()));
        draft.Override(new(stored.title, stored.comment, GetCategoryInfo(stored.categoryId), attached, stored.range));
        draft.CommentLimit.Value = stored.commentLimit;
        draft.IsSetItemName.Value = stored.isSetItemName;
    }

    /// <summary>The page's stored draft, or an empty one. It mentions only somebody who is still in the thread.</summary>
    public PeloraNoteCommentDraftData GetCommentDraftJson(
        IEnumerable<PeloraNoteData> entries, string pageId, string mycode, IItemMasterHolder items)
    {
        if (localData.GetValue<PeloraNoteCommentDraftJson>(LocalSaveKey.DraftCommentV2, pageId, null) is not { } stored) return new();

        // The mention is searched among the present candidates, so a user who is no longer one of
        // them leaves it null.
        var users = GetMentionLayoutDataBy(entries, mycode, pageOwnerMyCode: "").Select(candidate => candidate.FriendLayoutData.User);
        return new()
        {
            MentionUserInfo = { Value = users.FirstOrDefault(user => user.MyCode == stored.mentionUserMyCode) },
            Comment = { Value = stored.comment },
            IsSetItemName = { Value = stored.isSetItemName },
            Items = { Value = CreateItemInfos(items, stored.itemIds, stored.exchangeItemInfos.Select(mark => mark.Convert())) },
        };
    }

    public void SaveCommentDraft(string pageId, PeloraNoteCommentDraftData draft)
    {
        // An emptied draft deletes the stored one, or the old text would come back. The item-name
        // switch counts as input: a draft that was reset with the switch on is still stored.
        if (draft.IsEditing)
            localData.SetValue(LocalSaveKey.DraftCommentV2, pageId, draft.ToJsonData(), PeloraNoteDefine.DraftCommentExpired);
        else DeleteCommentDraft(pageId);
    }

    public void DeleteCommentDraft(string pageId) => localData.DeleteKey(LocalSaveKey.DraftCommentV2, pageId);
}
