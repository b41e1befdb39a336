namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Reactions;

/// <summary>What a page and a comment have in common in a thread: writer, text, items, stamps and buttons.</summary>
public sealed class PeloraNoteEntryView : Component
{
    [FromTemplate] Label message = null!;
    [FromTemplate] Color messageColorByDefault, messageColorOnMasked;
    [FromTemplate] PeloraNoteItemGrid items = null!;
    [FromTemplate] PeloraNoteReactionSelectorLayout reactionSelector = null!;
    [FromTemplate] PeloraNoteReactionListLayout reactionList = null!;

    // The head of a chat page has none of these.
    [FromTemplate] PlayerPlate? writer;
    [FromTemplate] Q7Button? profileButton, otherButton, mentionButton, showButton;

    /// <summary>What a deleted or masked entry doesn't show.</summary>
    [FromTemplate] Node[] hideObjectsOnMasked = [];

    AbstractPeloraNoteListLayout list = null!;
    PeloraNoteData entry = null!;

    /// <summary>The player wants to read a masked text after all.</summary>
    public Observable<Unit> ShowObservable => showButton?.Clicked ?? Observable.Empty<Unit>();

    public void Setup(AbstractPeloraNoteListLayout list)
    {
        this.list = list;
        profileButton?.Clicked.Subscribe(_ => list.SelectProfileSubject.Raise(entry.MyCode)).AddTo(this);
        otherButton?.Clicked.Subscribe(_ => list.SelectOptionSubject.Raise(entry)).AddTo(this);
        mentionButton?.Clicked.Subscribe(_ => list.MentionSubject.Raise(entry)).AddTo(this);
        reactionList.OpenDetailObservable.Subscribe(_ => list.OpenReactionDetailSubject.Raise(entry)).AddTo(this);
        reactionSelector.ReactionSubject.Subscribe(stamp => list.ReactionCommentSubject.Raise(new(list.ParentPageData!, entry, stamp)))
            .AddTo(this);
        reactionSelector.Refresh(list.IsTutorial, PeloraNoteDefine.ReactionTypes);
    }

    /// <param name="isMasked">The text holds a hidden word and stays unread.</param>
    public void Bind(PeloraNoteData entry, bool isMasked, CompositeDisposable bindings)
    {
        this.entry = entry;
        var isShown = !isMasked && !entry.IsDelete;
        foreach (var part in hideObjectsOnMasked) part.Active = isShown;
        if (isShown) writer?.ShowWriter(entry);
        else writer?.Conceal();

        showButton?.Node.Active = isMasked;
        profileButton?.Node.Active = isShown;
        mentionButton?.Node.Active = isShown && !entry.IsMine && !list.ParentPageData!.IsCommentLimited;
        otherButton?.Node.Active = isShown || !isMasked && list.Option.IsOwnerNote;
        message.Color = isShown ? messageColorByDefault : messageColorOnMasked;
        reactionSelector.HideReactionList();
        reactionList.UpdateData(entry.AllReactionTypes);

        // Where nothing could reveal them again, the items stay.
        var hasItems = isShown || showButton == null;
        entry.Description.Subscribe(_ => ShowMessage(GetMessage(entry, isMasked))).AddTo(bindings);
        entry.ItemInfos.Subscribe(infos => items.Show(hasItems ? infos : [], list.SelectItemSubject.Raise)).AddTo(bindings);
        entry.AllReactionTypes.ModifySubject.Subscribe(reactionList.UpdateData).AddTo(bindings);
        entry.MyReactionType.Subscribe(reactionSelector.UpdateMyReaction).AddTo(bindings);
    }

    static string GetMessage(PeloraNoteData entry, bool isMasked) =>
        entry.IsDelete ? "このコメントは削除されました" : isMasked ? "このコメントには非表示ワードが含まれています" : entry.Description.Value;

    void ShowMessage(string text)
    {
        message.Text = text;
        message.Node.Active = text != "";
    }
}
