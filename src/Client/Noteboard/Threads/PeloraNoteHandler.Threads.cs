/*
 * Loads a page with its comments, opens the fitting layer and connects its streams to the
 * handler's actions. The ordinary thread and the premium chat differ in their layers and titles,
 * then share SetupThread for composer, scrolling and list. In a loaded batch the first entry is
 * the page itself. Subscriptions are tied to the layer they serve and end with it.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;

// A page's thread, the chat of a premium shop, and who has given stamps there.
partial class PeloraNoteHandler
{
    /// <summary>The period is only shown. Once it is over, the server no longer knows the page, and the screen closes.</summary>
    public void OpenPremiumCommentList(string noteId, Action? onPremiumClose, long startTime, long endTime) =>
        OpenChatAsync(noteId, onPremiumClose, startTime, endTime).Forget(Gone);

    /// <param name="noteLayer">The list behind, which reloads with the thread.</param>
    async Task OpenCommentList(IPeloraNoteLayer noteLayer, PeloraNoteData listed)
    {
        // Loading comes before opening, so a missing or empty batch leaves the screen as it was.
        if (await model.LoadCommentListAsync(listed, Items) is not { Entries: [var page, ..] } batch) return;

        var thread = await ReopenAsync<PeloraNoteThreadLayer>();
        thread.NoteList.RecreateSubject.Subscribe(_ => Reload(noteLayer)).AddTo(thread);

        thread.OptionObservable.Subscribe(_ => OpenOptionLayer(thread, page, AbstractPeloraNoteThreadLayer.GetSubjectOptionTypes(page)))
            .AddTo(thread);
        thread.ClipOnObservable.SubscribeFlow(() => ClipAsync(page)).AddTo(thread);
        thread.ClipOffObservable.SubscribeFlow(() => UnClipAsync(page)).AddTo(thread);
        thread.Setup(page);
        SetupThread(thread, batch, isOwnerNote: page.IsMine);
    }

    async Task OpenChatAsync(string noteId, Action? onClose, long startTime, long endTime)
    {
        // Just the id is known here, so an otherwise blank entry carries it to the loader. The
        // page used from then on is the loaded one.
        if (await model.LoadCommentListAsync(new() { Id = noteId }, Items) is not { Entries: [var page, ..] } batch) return;

        page.IsSpecialNote = true;
        // The reopening below names the chat's type alone, so an open ordinary thread has to be
        // closed by itself.
        await CloseAsync<PeloraNoteThreadLayer>();
        var chat = await ReopenAsync<PeloraNotePremiumNoteLayer>();
        chat.OnCloseAction(onClose);
        chat.Setup(page, startTime, endTime);
        SetupThread(chat, batch, isOwnerNote: false);
        if (model.IsNeedOpenAttention()) await OpenAttentionLayer();
    }

    void SetupThread(AbstractPeloraNoteThreadLayer thread, NoteBatch batch, bool isOwnerNote)
    {
        RegisterComposer(thread, batch.Entries);
        thread.ScrollTopObservable.Subscribe(_ => thread.NoteList.ScrollTop()).AddTo(thread);
        thread.ScrollBottomObservable.Subscribe(_ =>
        {
            MoreLoadAll(thread);
            thread.NoteList.ScrollBottom();
        }).AddTo(thread);
        // Must precede SetupList, because the list looks up its saved position while it is being
        // set up.
        thread.SetScrollFunc(model.GetScrollPos, model.SaveScrollPos);
        SetupList(thread, batch, new()
        {
            IsOwnerNote = isOwnerNote,
            IsShowProfile = true,
            IsShowClip = true,
            ShowOtherButtonType = PeloraNoteOptionButtonType.OtherOnly,
        });
    }

    async Task OpenReactionDetailAsync(PeloraNoteData page, PeloraNoteData entry)
    {
        // Without a stamp there is nobody to list, so no layer opens.
        if (entry.AllReactionTypes.GetTotalCount() == 0) return;

        var detail = await ReopenAsync<PeloraNoteReactionDetailLayer>();
        detail.ProfileSubject.Subscribe(user => OpenProfileLayer(user.Mycode)).AddTo(detail);
        detail.VisitSubject.Subscribe(user => visit.Raise(user.Mycode)).AddTo(detail);
        detail.MoreSubject.Subscribe(slice => LoadUsersAsync(slice.Type, slice.Offset).Forget(detail.Gone)).AddTo(detail);
        blocked.Subscribe(_ => detail.Close()).AddTo(detail);
        detail.Setup(entry.AllReactionTypes);

        async Task LoadUsersAsync(ReactionType type, int offset)
        {
            var slice = await model.LoadReactionsAsync(page, entry, type, offset);
            // The layer may have been closed during the wait; Live then gives null and the answer
            // is dropped. A failed load that gives a null slice still reaches AddData, with null
            // users and 0 as the next offset.
            detail.Live()?.AddData(type, offset, slice?.Users, slice?.NextOffset ?? 0);
        }
    }
}
