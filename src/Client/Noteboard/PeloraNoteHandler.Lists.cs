namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;

// What all lists have in common: filling, reloading, paging, and the taps on their rows.
partial class PeloraNoteHandler
{
    /// <summary>Pages that leave the server's list (unclipped, or their writer blocked) move later ones up past the offset.</summary>
    const int PagesReadAgain = 10;

    /// <summary>Shows the first batch on a new screen and answers its list and filter bar from then on.</summary>
    void SetupList(IPeloraNoteLayer noteLayer, NoteBatch batch, PeloraNoteListOption option)
    {
        noteLayer.NoteList.Setup(batch, option, isTutorial: !UserModel.Tutorial.Completed);
        RegisterNoteListEvent(noteLayer, isSpecialNote: noteLayer.ParentNoteData is { IsSpecialNote: true });
    }

    void RegisterNoteListEvent(IPeloraNoteLayer noteLayer, bool isSpecialNote)
    {
        var list = noteLayer.NoteList;
        var screen = noteLayer.ScreenObject;
        list.ReloadSubject.Subscribe(_ => Reload(noteLayer)).AddTo(screen);
        list.MoreLoadSubject.Subscribe(_ => MoreLoad(noteLayer)).AddTo(screen);
        list.SelectPageSubject.SubscribeFlow(page => OpenCommentList(noteLayer, page)).AddTo(screen);
        list.OpenReactionDetailSubject.SubscribeFlow(entry => OpenReactionDetailAsync(list.ParentPageData ?? entry, entry)).AddTo(screen);
        list.SelectItemSubject.Subscribe(isSpecialNote ? OpenPremiumOpenItemDetails : OpenItemDetails).AddTo(screen);
        list.SelectProfileSubject.Subscribe(OpenProfileLayer).AddTo(screen);
        list.ReactionCommentSubject
            .SubscribeFlow(stamp => model.ReactAsync(noteLayer, stamp.PageData, stamp.CommentData, stamp.ReactionType)).AddTo(screen);
        list.SelectOptionSubject.Subscribe(entry => OpenOptionLayer(noteLayer, entry)).AddTo(screen);
        UserModel.Account.NameInfo.Skip(1).Subscribe(names => UpdateMentions(list, names.Nickname)).AddTo(screen);
        blocked.Where(mycode => noteLayer.Filter?.FilterData.MyCode == mycode).Subscribe(_ => noteLayer.Close()).AddTo(screen);
        removed.Subscribe(isGone => RemoveEntries(noteLayer, isGone)).AddTo(screen);
        if (noteLayer.Filter is not { } filterBar) return;

        parted.Subscribe(mycode => list.Remove(entry => entry.MyCode == mycode && IsForFriends(entry))).AddTo(screen);
        RegisterFilterEvent(noteLayer, filterBar);

        bool IsForFriends(PeloraNoteData page) => page.Range.Value == PeloraNoteRangeType.Friends
            || filterBar.FilterData.FilterType.Value == PeloraNoteFilterType.Friend;
    }

    /// <summary>Answers call the player by the new name. All else that shows it follows by itself.</summary>
    static void UpdateMentions(IPeloraNoteList list, string nickname)
    {
        foreach (var mention in list.GetNoteDataList().Select(entry => entry.Mention))
            if (mention is { ToYou: true }) mention.NickName = nickname;
        list.ShowEntries();
    }

    /// <summary>A thread closes with its page.</summary>
    static void RemoveEntries(IPeloraNoteLayer noteLayer, Predicate<PeloraNoteData> isGone)
    {
        if (noteLayer.ParentNoteData is { } page && isGone(page)) noteLayer.Close();
        else noteLayer.NoteList.Remove(isGone);
    }

    void Reload(IPeloraNoteLayer? noteLayer) => ReloadAsync(noteLayer).Forget(Gone);

    /// <summary>Replaces the entries of a screen that is still open. Null if nothing has changed.</summary>
    /// <param name="getOption">How the new entries are shown; asked for once they have come.</param>
    async Task<NoteBatch?> ReloadAsync(IPeloraNoteLayer? noteLayer, Func<PeloraNoteListOption>? getOption = null)
    {
        if (noteLayer == null || !IsOpen(noteLayer)) return null;

        if (await model.GetReloadResultAsync(noteLayer, Items) is not { } batch || !IsOpen(noteLayer)) return null;

        if (getOption != null) noteLayer.NoteList.Option = getOption();
        if (noteLayer.ParentNoteData is { } page) batch.Entries.Insert(0, page);
        noteLayer.NoteList.RefreshSource(batch);
        await RemoveFriendBadgeAsync(noteLayer);
        return batch;
    }

    /// <summary>Once the friends' new pages are shown.</summary>
    Task RemoveFriendBadgeAsync(IPeloraNoteLayer noteLayer) =>
        noteLayer.Filter?.FilterData.FilterType.Value == PeloraNoteFilterType.Friend
            ? UserModel.Notice.RemoveAsync(NoticeType.PeloraNoteFriend)
            : Task.CompletedTask;

    void MoreLoad(IPeloraNoteLayer noteLayer)
    {
        var list = noteLayer.NoteList;
        var overlap = list.DataType == PeloraNoteDataType.Note ? Math.Clamp(list.NextOffset, 0, PagesReadAgain) : 0;
        MoreLoadAsync(noteLayer, list.NextOffset - overlap).Forget(Gone);
    }

    /// <summary>Also finds the comments that have come since a thread was loaded to its end.</summary>
    void MoreLoadAll(IPeloraNoteLayer noteLayer) => MoreLoadAsync(noteLayer, noteLayer.NoteList.ReloadOffset).Forget(Gone);

    async Task MoreLoadAsync(IPeloraNoteLayer noteLayer, int offset)
    {
        var list = noteLayer.NoteList;
        var entries = list.GetNoteDataList();
        var batch = await model.GetMoreResultAsync(noteLayer, Items, offset);

        // After a reload the offset belongs to entries that have gone, and the batch would leave a gap.
        if (batch != null && IsOpen(noteLayer) && list.GetNoteDataList() == entries)
            list.AddSource(batch.Entries, batch.NextOffset, batch.ReloadOffset);
    }

    static bool IsOpen(IPeloraNoteLayer noteLayer) => noteLayer.ScreenObject.Live() is { IsClosing: false };

    /// <summary>Opens a screen in place of an open one of its kind.</summary>
    async Task<TScreen> ReopenAsync<TScreen>() where TScreen : AbstractSubLayer
    {
        await CloseAsync<TScreen>();
        return await OpenAsync<TScreen>();
    }

    static void Switch(AbstractSubLayer from, Action open)
    {
        from.Close();
        open();
    }

    Task CloseAsync<TScreen>() where TScreen : AbstractSubLayer
    {
        var screen = ScreenAttribute.Of(typeof(TScreen));
        return LayerHandler.RemoveLayerAsync(screen.Layer, screen.Key);
    }
}
