/*
 * Takes a comment from its draft to the thread's list. RegisterComposer loads one draft for the
 * thread and shares it with every composer opened from there; the input, the items and the mention
 * all write into that draft. PostComment sends it and, if the server accepts, adds the comment to
 * the open list. The draft's IsCreated tells whether it has been posted: it is cleared on opening,
 * set by the model on success, and keeps a posted draft from being stored again.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Friends;

// The comment composer and its mentions.
partial class PeloraNoteHandler
{
    /// <summary>A composer that still lies open below stores what it holds, which may be the draft of the same page.</summary>
    readonly Signal<Unit> readingDraft = new();

    /// <summary>Gives a thread its draft, and lets its comment button and its reply buttons open the composer.</summary>
    void RegisterComposer(AbstractPeloraNoteThreadLayer thread, List<PeloraNoteData> entries)
    {
        var page = entries[0];
        // Must come before the load, which otherwise would miss what an open composer hasn't
        // stored yet.
        readingDraft.Raise(Unit.Default);
        var draft = model.GetCommentDraftJson(entries, page.Id, MyCode, Items);
        // Tied to the thread and not to a composer, so that a blocked player leaves the draft even
        // while no composer is open.
        blocked.Where(mycode => draft.MentionUserInfo.Value?.MyCode == mycode).Subscribe(_ => draft.MentionUserInfo.Value = null)
            .AddTo(thread);
        thread.CommentObservable.SubscribeFlow(() => OpenPostComment(thread, page, draft)).AddTo(thread);
        thread.NoteList.MentionSubject.SubscribeFlow(entry =>
        {
            // A reply replaces an earlier mention and keeps the rest of the draft.
            draft.MentionUserInfo.Value = PeloraNoteModel.WriterOf(entry, page.MyCode).User;
            return OpenPostComment(thread, page, draft);
        }).AddTo(thread);
    }

    async Task OpenPostComment(IPeloraNoteLayer noteLayer, PeloraNoteData page, PeloraNoteCommentDraftData draft)
    {
        // With a maximum of 100, the composer still opens at 99 comments and no longer at 100.
        // Special notes have no such limit here.
        if (!page.IsSpecialNote && page.CommentNum.Value >= page.PageInfo!.CommentMax)
        {
            await NotifyAsync("コメント投稿", page.IsMine ? "これ以上コメントできません\n新しいノートを作ってください" : "これ以上コメントできません");
            return;
        }
        if (page.IsCommentLimited) return;

        var composer = await ReopenAsync<PeloraNotePostCommentLayer>();
        // The same draft serves again after a successful post, which left this true; the next
        // comment would then never be stored.
        draft.IsCreated = false;
        composer.Attachments.SelectItemSubject.SubscribeFlow(() => OpenInventoryToUser(page.CategoryId.Value, draft)).AddTo(composer);
        composer.MentionSelectSubject.SubscribeFlow(() => OpenMention(noteLayer, page, draft)).AddTo(composer);
        composer.ClearSubject.SubscribeFlow(() => ClearCommentAsync(draft)).AddTo(composer);
        composer.PostSubject.SubscribeFlow(() => PostComment(composer, noteLayer, page, draft)).AddTo(composer);
        var isUnanswered = false;
        Network.UnansweredObservable.Subscribe(_ => isUnanswered = true).AddTo(composer);
        composer.Attachments.SelectItemDetailSubject.Subscribe(OpenItemDetails).AddTo(composer);
        composer.MentionProfileSubject.Subscribe(_ => OpenProfileLayer(draft.MentionUserInfo.Value!.MyCode)).AddTo(composer);
        blocked.Where(mycode => mycode == page.MyCode).Subscribe(_ => composer.Close()).AddTo(composer);
        composer.OnCloseAction(() =>
        {
            KeepDraft();
            if (isUnanswered) Reload(noteLayer);  // the comment may stand there all the same
        });
        Device.Quitting.Merge(readingDraft).Subscribe(_ => KeepDraft()).AddTo(composer);
        Network.StayOnLostConnection().AddTo(composer);
        composer.Setup(page, draft);

        void KeepDraft()
        {
            // The model has deleted the stored draft of a posted comment, and saving on close
            // would bring one back.
            if (!draft.IsCreated) model.SaveCommentDraft(page.Id, draft);
        }
    }

    async Task ClearCommentAsync(PeloraNoteCommentDraftData draft)
    {
        // An untouched draft has nothing to lose, so no question is asked.
        if (draft.IsEditing && await OpenPopup(PeloraNoteCommonPopupType.ClearComment)) draft.Reset();
    }

    async Task PostComment(
        PeloraNotePostCommentLayer composer, IPeloraNoteLayer noteLayer, PeloraNoteData page, PeloraNoteCommentDraftData draft)
    {
        var comment = await model.WriteCommentAsync(noteLayer, page.Id, draft);

        // A refusal keeps the input, unless it has closed the chat page because that has ended.
        if (comment == null && !(page.IsSpecialNote && !IsOpen(noteLayer))) return;

        // Must precede the closing, which stores a draft that wasn't posted. If the chat page has
        // ended, IsCreated is still false, and it is the emptied draft that gets stored.
        draft.Reset();
        // The player may have closed the composer while the request ran.
        composer.Live()?.Close();
        if (comment == null) return;

        if (!page.IsMine) page.Watching.Value = true;
        page.CommentNum.Value++;
        var list = noteLayer.NoteList;
        // Only a list loaded to its end takes the comment; in a shorter one it would stand ahead
        // of entries still to load. The count above rises in both cases.
        if (IsOpen(noteLayer) && list.NextOffset == -1)
            list.AddSource([PeloraNoteModel.CreateNoteDataByComment(Items, comment)], nextOffset: -1, reloadOffset: -1);
        Service.Header.AddToast(ToastType.Check, "投稿しました");
    }

    async Task OpenMention(IPeloraNoteLayer noteLayer, PeloraNoteData page, PeloraNoteCommentDraftData draft)
    {
        var filter = new PeloraNoteMentionFilterData();
        // Gathered once, from the entries loaded so far; those who write further on aren't
        // offered.
        var candidates = PeloraNoteModel.GetMentionLayoutDataBy(noteLayer.NoteList.GetNoteDataList(), MyCode, page.MyCode);
        var picker = await ReopenAsync<PeloraNoteSelectMentionUserLayer>();
        picker.OpenSortSubject.SubscribeFlow(() => OpenMentionSortLayer(filter)).AddTo(picker);
        // The candidates are fixed by now and may include the blocked player, so any block closes
        // the picker.
        blocked.Subscribe(_ => picker.Close()).AddTo(picker);
        picker.Setup(candidates, filter, (user, action) =>
        {
            if (action == FriendActionType.Profile) OpenProfileLayer(user.MyCode);
            else if (action == FriendActionType.PeloraNoteMention) Switch(picker, () => draft.MentionUserInfo.Value = user);
        });
    }

    async Task OpenMentionSortLayer(PeloraNoteMentionFilterData filter)
    {
        var sorting = await ReopenAsync<PeloraNoteMentionSortLayer>();
        // The picker subscribes to this property, so setting it is enough to sort the list again.
        filter.SortType.Value = await sorting.ChangeAsync(filter.SortType.Value);
    }
}
